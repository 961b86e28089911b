/*
 * Requests a league or its matches by team id and returns the raw reply.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadLeague(Id teamId) { return read("/league", { { "teamId", given(teamId) } }); }

Promise<Value> CServer::loadLeagueMatches(Id teamId)
{
    return read("/league/matches", { { "teamId", given(teamId) } });
}

}
