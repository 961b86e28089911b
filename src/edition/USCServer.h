#pragma once

#include "edition/Forward.h"
#include "game/CServer.h"

namespace edition {

class USCServer : public CServer {
public:
    using CServer::CServer;

    // Swaps two players in one type of formation, such as "A1". `position` is that of the second player, which the
    // first one gets. Applies to the manager's club unless `teamId` is given.
    Promise<Value> swapPlayersUS(int playerId1, int playerId2, int position, std::string strategy, Id teamId = {});
    // Calls a play in a live match of the manager. `phaseId` is the phase to play it in, or -1 for the next one.
    Promise<Value> selectStrategy(int matchId, int strategyId, int phaseId);
};

}
