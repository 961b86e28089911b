/*
 * Sends the requests to load, create, join and leave tournaments. Creating and joining share a
 * path and differ in the method.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadTournament(Id teamId)
{
    return read("/tournaments", { { "teamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::createTournament(int maxTeams, double waitTime)
{
    // Here "startTime" carries a duration, the time to wait, whereas Tournament::startTime is a
    // moment.
    return act(
        Area::Tournament, "PUT", "/tournaments", { { "maxTeams", maxTeams }, { "startTime", waitTime } }, FLAGS_ALL);
}

Promise<Value> CServer::joinTournament(std::string code)
{
    return set(Area::Tournament, "POST", "/tournaments", { { "code", given(code) } }, FLAGS_ALL);
}

Promise<Value> CServer::leaveTournament() { return set(Area::Tournament, "POST", "/tournaments/leave"); }

}
