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

    // While false, searching for a video and showing one fail with "cancelled".
    bool enabled = true;
    // Minimum time between a rewarded video and the next search.
    Millis cooldown { 0 };
    // A video that is closed early still earns the reward after this playing time.
    bool creditOnCloseAllowed = true;
    Millis creditOnCloseMinTime = 14s;
    // The names of the providers in the order in which they are searched, at first that of addService().
    std::vector<std::string> providers;
    std::string placementPrefix; // see getPlacement()

    // Dispatched when a video has earned the reward.
    Signal<> signalVideoCompleted { life() };

    // Tells the providers who watches. Call this after adding them all.
    void init(const std::string& serverId, const std::string& memberId);
    void addService(Ref<VideosService> service);
    bool hasProviders() const { return !providers.empty(); }
    // True when one of the names belongs to a provider, which may or may not have a video.
    bool isAvailable() const;
    // The provider that the last search has found; null without one, and after its video was shown.
    const Ref<VideosService>& currentService() const { return _found; }
    // Returns the networks' name for a placement in the game.
    std::string getPlacement(const std::string& placement) const { return withPrefix(placementPrefix, placement); }
    // True when the cooldown since the last reward is over.
    bool isReady() const;
    // True when the last search has found a video that can be shown at once.
    bool isPreloaded(const std::string& placement) const;
    // Searches for a video and returns true when one can be shown. During the cooldown, returns false at once.
    Promise<bool> getVideos(std::string placement = {});
    // Shows the video that getVideos() found, and returns true when the manager has earned the reward. Without a video,
    // it returns false at once.
    Promise<bool> showVideo(std::string placement = {});

protected:
    void onDispose() override;

private:
    Promise<bool> searchVideos(std::string placement);
    // Waits for the video to end and returns whether the reward is earned.
    Promise<bool> awaitReward(Promise<> shown, Ref<VideosService> service, std::string placement);
    // Grants the reward, and returns true.
    bool completeVideo(const std::string& placement);
    // Called when a video was closed early. Grants the reward if it has played for long enough, and returns whether.
    bool closeVideo(Millis played, const std::string& placement);

    Providers<VideosService> _services;
    Ref<VideosService> _found; // see currentService()
    std::optional<Promise<bool>> _search;
    std::string _userId;
};

}
