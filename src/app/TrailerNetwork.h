#pragma once

#include "edition/Forward.h"
#include "runtime/System.h"
#include "services/ads/AdMediationExtension.h"

namespace app {

using namespace edition;

// A substitute for an ad network, which advertises only the game itself, by a trailer and a poster.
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
    // Opens a window above the running game. It closes together with the game.
    template <class T> Ref<T> open();

    const Ref<System> _system;
};

}
