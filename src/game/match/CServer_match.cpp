#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadMatches(Id teamId) { return request("GET", "/matches", { { "teamId", given(teamId) } }); }

Promise<Value> CServer::loadRunningMatches() { return request("GET", "/matches/running"); }

Promise<Value> CServer::testStrategy(const Model& strategy, double ballPosition)
{
    return request("GET", "/matches/test", { { "strategy", text(strategy) }, { "ballPosition", ballPosition } });
}

Promise<Value> CServer::loadReplay(int matchId)
{
    return request("GET", "/matches/replay", { { "matchId", matchId } }, FLAG_LOG);
}

Promise<Value> CServer::playMatch(Id teamId) { return request("POST", "/matches", { { "teamId", given(teamId) } }); }

Promise<Value> CServer::loadMatchPhase(int matchId, Id phaseId)
{
    return request("GET", "/matches/phase", { { "matchId", matchId }, { "phaseId", given(phaseId) } }, FLAG_LOG);
}

}
