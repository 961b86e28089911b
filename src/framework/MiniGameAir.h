#pragma once

#include "core/Promise.h"
#include "framework/Forward.h"

namespace framework {

// Starts a game that is installed on the device.
struct MiniGameAir {
    // Sets up the asset folders and boots the game. Files are read from the device unless the host has newer ones. The
    // address ends with a slash; if it is empty, only the files that came with the program are used. See OnlineFolder
    // for the REST address. An archive is a file that came with the program and holds others.
    static Promise<> init(MiniGame& game, const std::string& remoteAssetsUrl, const std::string& restUrl = {},
        const std::string& archivedAssetsUrl = {});
    // Boots the game with the configuration and the assets that were installed with it, without asking any host.
    static Promise<> initAllLocal(MiniGame& game);
};

}
