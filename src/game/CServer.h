#pragma once

#include "framework/MiniGameServer.h"
#include "game/Forward.h"

namespace game {

// The calls to the game server, each feature's in its own folder. Times in what they return are dates of this device.
class CServer : public MiniGameServer {
public:
    using MiniGameServer::MiniGameServer;

    enum Flags {
        FLAGS_NONE = 0,
        FLAG_LOG = 1,
        FLAG_ARGS = 2, // with the parameters
        FLAG_JSON = 4, // with the whole reply
        FLAG_ERROR_DIALOG = 8,
        FLAGS_DEFAULT = FLAG_LOG | FLAG_ERROR_DIALOG,
        FLAGS_ALL = -1,
    };

protected:
    // Parameters that are null are not sent.
    Promise<Value> request(std::string method, std::string path, Value params = {}, int flags = FLAGS_DEFAULT);
};

}
