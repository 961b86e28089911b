#pragma once

#include "edition/Forward.h"
#include "game/CServer.h"

namespace edition {

class USCServer : public CServer {
public:
    using CServer::CServer;

    // In the formation of that type, such as "A1". Of his club, unless given another team of his.
    Promise<Value> swapPlayersUS(int playerId1, int playerId2, std::string strategy, Id teamId = {});
    Promise<Value> selectStrategy(int strategyId, int phaseId);
};

}
