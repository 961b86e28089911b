#pragma once

#include "edition/Forward.h"
#include "runtime/System.h"
#include "services/ads/AdMediationExtension.h"

namespace app {

using namespace edition;

// Stands in for an ad network: all that it advertises is the game itself, with a trailer and a poster.
class TrailerNetwork : public AdMediationExtension {
public:
    explicit TrailerNetwork(Ref<System> system)
        : _system(std::move(system))
    {
    }

    void loadInterstitial() override;
    void showInterstitial(const std::string& placement) override;

    bool isVideoAvailable() const override { return true; }
    void showVideo(const std::string& placement) override;

private:
    // Over the game that runs, and gone with it.
    template <class T> Ref<T> open();

    const Ref<System> _system;
};

}
