/*
 * Sends the edition's own requests, one to swap two players in a formation and one to call a play
 * in a live match. Both are POST requests, and the caller gets the promise of the reply.
 */
#include "edition/USCServer.h"

namespace edition {

Promise<Value> USCServer::swapPlayersUS(int playerId1, int playerId2, int position, std::string strategy, Id teamId)
{
    return act(Area::Team, "POST", "/players/swap",
        { { "playerId1", playerId1 }, { "playerId2", playerId2 }, { "position", position }, { "strategy", strategy },
            { "selectedTeamId", given(teamId) } });
}

Promise<Value> USCServer::selectStrategy(int matchId, int strategyId, int phaseId)
{
    return set(Area::None, "POST", "/matches/selectStrategy",
        { { "matchId", matchId }, { "strategyId", strategyId }, { "phaseId", phaseId } });
}

}
