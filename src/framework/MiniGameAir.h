#pragma once

#include "core/Promise.h"
#include "framework/Forward.h"

namespace framework {

// Starts a game that is installed on the device.
struct MiniGameAir {
    // Files come from the device, and from the address where that has newer ones. Without an address the server has
    // those that came with the program, which are read where they lie.
    static Promise<> init(MiniGame& game, const std::string& remoteAssetsUrl);
};

}
