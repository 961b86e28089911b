#pragma once

#include "edition/Forward.h"
#include "game/CServer.h"

namespace edition {

class USCServer : public CServer {
public:
    using CServer::CServer;

    // Swaps two players in a formation, such as "A1". Applies to the manager's club unless another team is given.
    Promise<Value> swapPlayersUS(int playerId1, int playerId2, std::string strategy, Id teamId = {});
    Promise<Value> selectStrategy(int strategyId, int phaseId);
};

}
