#pragma once

#include "edition/Forward.h"
#include "runtime/System.h"
#include "services/ads/AdMediationExtension.h"

namespace app {

using namespace edition;

// Stands in for an ad network: its one video is the game's own trailer.
class TrailerNetwork : public AdMediationExtension {
public:
    explicit TrailerNetwork(Ref<System> system)
        : _system(std::move(system))
    {
    }

    bool isVideoAvailable() const override { return true; }
    void showVideo(const std::string& placement) override;

private:
    const Ref<System> _system;
};

}
