#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadTournament(Id teamId)
{
    return request("GET", "/tournaments", { { "teamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::createTournament(int maxTeams, double startTime)
{
    return request("PUT", "/tournaments", { { "maxTeams", maxTeams }, { "startTime", startTime } }, FLAGS_ALL);
}

Promise<Value> CServer::joinTournament(std::string code)
{
    return request("POST", "/tournaments", { { "code", given(code) } }, FLAGS_ALL);
}

Promise<Value> CServer::leaveTournament() { return request("POST", "/tournaments/leave"); }

}
