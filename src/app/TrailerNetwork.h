#pragma once

#include "edition/Forward.h"
#include "runtime/System.h"
#include "services/ads/AdMediationExtension.h"

namespace app {

using namespace edition;

// Stands in for an ad network: its one video is the game's own trailer, and it has nothing to show between screens.
class TrailerNetwork : public AdMediationExtension {
public:
    explicit TrailerNetwork(Ref<System> system)
        : _system(std::move(system))
    {
    }

    void setDynamicUserId(const std::string&) override { }
    void start(const std::string&, const std::vector<std::string>&) override { }
    void checkIntegration() override { }
    void resume() override { }
    void pause() override { }

    void loadInterstitial() override;
    void showInterstitial(const std::string&) override { }

    bool isVideoAvailable() const override { return true; }
    bool isPlacementCapped(const std::string&) const override { return false; }
    void showVideo(const std::string& placement) override;

private:
    const Ref<System> _system;
};

}
