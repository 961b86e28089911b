#pragma once

#include "services/Providers.h"
#include "services/ads/AdNetworksAPI.h"
#include "services/videos/VideosService.h"

namespace services {

// Videos that the manager watches for a reward. Without a provider there are none.
class VideosAPI : public AdNetworksAPI {
public:
    VideosAPI()
        : AdNetworksAPI("videos", "videos")
    {
    }

    bool enabled = true;
    // From a credited video to the next search.
    Millis cooldown { 0 };
    // A video that was closed early counts from this time on.
    bool creditOnCloseAllowed = true;
    Millis creditOnCloseMinTime = 14s;

    // One was credited.
    Signal<> signalVideoCompleted { life() };

    void init(const std::string& serverId, const std::string& memberId);
    void addService(Ref<VideosService> service);
    // Some provider may have one.
    bool isAvailable() const { return _services.size() > 0; }
    // The time since the last one is long enough.
    bool isReady() const;
    bool isPreloaded(const std::string& placement) const;
    // True when one is ready to show.
    Promise<bool> getVideos(std::string placement = {});
    // True when the manager has earned the reward.
    Promise<bool> showVideo(std::string placement = {});

protected:
    void onDispose() override;

private:
    Promise<bool> searchVideos(std::string placement);
    // Once it has left the screen.
    Promise<bool> finish(Promise<> shown, Ref<VideosService> service, std::string placement);
    bool completeVideo(const std::string& placement);
    bool closeVideo(Millis played, const std::string& placement);

    Providers<VideosService> _services;
    Ref<VideosService> _found; // by the last search, until it is shown
    std::optional<Promise<bool>> _search;
    std::string _userId;
};

}
