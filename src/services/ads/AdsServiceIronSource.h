#pragma once

#include "services/ads/AdsService.h"
#include "services/ads/IronSourceInstance.h"

namespace services {

// Full-screen ads from the ad mediation.
class AdsServiceIronSource : public AdsService {
public:
    explicit AdsServiceIronSource(Ref<IronSourceInstance> ironSource);

    void setUserId(const std::string& userId) override { _ironSource->setUserId(userId); }
    Promise<bool> getAd(const std::string& placement) override;
    // Resolves to whether the manager clicked the ad.
    Promise<bool> showAd(const std::string& placement) override;

protected:
    std::string getPlacement(const std::string& placement) const override;

private:
    const Ref<IronSourceInstance> _ironSource;
    bool _ready = false; // an ad is loaded
    // They listen to the mediation while an ad loads, and while it shows.
    Scope _loading;
    Scope _showing;
};

}
