#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadLeague(Id teamId) { return request("GET", "/league", { { "teamId", given(teamId) } }); }

Promise<Value> CServer::loadLeagueMatches(Id teamId)
{
    return request("GET", "/league/matches", { { "teamId", given(teamId) } });
}

}
