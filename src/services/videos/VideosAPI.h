#pragma once

#include "services/videos/VideosService.h"

namespace services {

// Videos that the player watches for a reward. Without a provider there are none.
class VideosAPI : public ExternalBaseAPI {
public:
    bool enabled = true;
    // From a credited video to the next search.
    Millis cooldown { 0 };
    // A video that was closed early counts from this time on.
    bool creditOnCloseAllowed = true;
    Millis creditOnCloseMinTime = 14s;

    // One was credited.
    Signal<> signalVideoCompleted;

    virtual void init(const std::string& /*serverId*/, const std::string& /*memberId*/) { }
    virtual void addService(Ref<VideosService>) { }
    // Some provider may have one.
    virtual bool isAvailable() const { return false; }
    virtual bool isPreloaded(const std::string& /*placement*/) const { return false; }
    // True when one is ready to show.
    virtual Promise<bool> getVideos(const std::string& placement = {});
    // True when the player has earned the reward.
    virtual Promise<bool> showVideo(const std::string& placement = {});

protected:
    void onDispose() override;
};

}
