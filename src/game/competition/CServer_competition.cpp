/*
 * Turns each call about challenges, leagues, cups and tournaments into one request and returns the
 * promise of its answer. Nothing is stored or interpreted here, so callers receive the plain Value
 * and have to build their own objects from it.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadChallenges() { return request("GET", "/challenges"); }

Promise<Value> CServer::startChallenge(int teamId)
{
    return request("POST", "/challenges/start", { { "teamId", teamId } });
}

// The path ends in "change", unlike the name of the method.
Promise<Value> CServer::replaceChallenge(int teamId)
{
    return request("POST", "/challenges/change", { { "teamId", teamId } });
}

Promise<Value> CServer::loadLeague(Id teamId) { return request("GET", "/league", { { "teamId", given(teamId) } }); }

Promise<Value> CServer::loadLeagueMatches(Id teamId)
{
    return request("GET", "/league/matches", { { "teamId", given(teamId) } });
}

Promise<Value> CServer::loadHCup(Id teamId)
{
    return request("GET", "/hcup", { { "teamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::leaveHCup() { return request("POST", "/hcup/leave"); }

Promise<Value> CServer::loadTournament(Id teamId)
{
    return request("GET", "/tournaments", { { "teamId", given(teamId) } }, FLAGS_ALL);
}

// Loading, creating and joining share one path, and only the verb tells them apart: GET loads, PUT
// creates and POST joins.
Promise<Value> CServer::createTournament(int maxTeams, double startTime)
{
    return request("PUT", "/tournaments", { { "maxTeams", maxTeams }, { "startTime", startTime } }, FLAGS_ALL);
}

Promise<Value> CServer::joinTournament(std::string code)
{
    return request("POST", "/tournaments", { { "code", given(code) } }, FLAGS_ALL);
}

Promise<Value> CServer::leaveTournament() { return request("POST", "/tournaments/leave"); }

// A poll goes out with FLAGS_NONE, and any other load with the default flags.
Promise<Value> CServer::loadWorldCup(bool polls)
{
    return request("GET", "/worldcup", {}, polls ? FLAGS_NONE : FLAGS_DEFAULT);
}

Promise<Value> CServer::bidWorldCup(int auctionId, int value)
{
    return request("POST", "/worldcup/auctions", { { "auctionId", auctionId }, { "value", value } });
}

Promise<Value> CServer::leaveWorldCup() { return request("POST", "/worldcup/leave"); }

}
