#pragma once

#include "core/Promise.h"
#include "framework/Forward.h"

namespace framework {

// Starts a game that is installed on the device.
struct MiniGameAir {
    // Files come from the device, and from the address where that has newer ones.
    static Promise<> init(MiniGame& game, const std::string& remoteAssetsUrl);
};

}
