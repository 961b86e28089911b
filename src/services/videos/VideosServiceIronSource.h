#pragma once

#include "services/ads/IronSourceInstance.h"
#include "services/videos/VideosService.h"

namespace services {

// Rewarded videos from the ad mediation.
class VideosServiceIronSource : public VideosService {
public:
    explicit VideosServiceIronSource(Ref<IronSourceInstance> ironSource);

    bool isPreloaded(const std::string& placement) const override;
    Promise<bool> getVideos(const std::string& userId, const std::string& placement) override;
    Promise<> showVideo(const std::string& placement) override;

protected:
    std::string getPlacement(const std::string& placement) const override;

private:
    void end();

    const Ref<IronSourceInstance> _ironSource;
    Scope _showing; // listens to the mediation while a video shows
    bool _isRewarded = false;
};

}
