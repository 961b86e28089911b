#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// An ad network that serves rewarded videos.
class VideosService : public ExternalBaseService<VideosAPI> {
public:
    using ExternalBaseService::ExternalBaseService;

    std::string placementPrefix;

    virtual void setUserId(const std::string&) { }
    virtual bool isPreloaded(const std::string&) const { return true; }
    // True when it has one for the placement.
    virtual Promise<bool> getVideos(const std::string& userId, const std::string& placement) = 0;
    // Ends when the reward is earned, and is "cancelled" when the player left before.
    virtual Promise<> showVideo(const std::string& placement) = 0;
};

}
