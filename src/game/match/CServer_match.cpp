/*
 * Holds the server's requests about matches, each of which returns the reply as JSON for the
 * caller to interpret. Loading and testing go through read(), while playMatch(), which arranges a
 * match, goes through set() with its area and a POST.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadMatches(Id teamId) { return read("/matches", { { "teamId", given(teamId) } }); }

Promise<Value> CServer::loadRunningMatches() { return read("/matches/running"); }

Promise<Value> CServer::testStrategy(const Model& strategy, double ballPosition)
{
    return read("/matches/test", { { "strategy", text(strategy) }, { "ballPosition", ballPosition } });
}

Promise<Value> CServer::loadReplay(int matchId)
{
    return read("/matches/replay", { { "matchId", matchId } }, FLAG_LOG);
}

Promise<Value> CServer::playMatch(Id teamId)
{
    return set(Area::Matches, "POST", "/matches", { { "teamId", given(teamId) } });
}

Promise<Value> CServer::loadMatchPhase(int matchId, Id phaseId)
{
    return read("/matches/phase", { { "matchId", matchId }, { "phaseId", given(phaseId) } }, FLAG_LOG);
}

}
