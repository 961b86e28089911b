/*
 * Fetches the ranking from the server, turns each entry into a team through CTeam, and caches the
 * sorted list.
 */
#include "game/ranking/CRanking.h"

#include "core/Log.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/team/CTeam.h"
#include "runtime/Sort.h"

namespace game {

Promise<CRanking::Teams> CRanking::getRanking()
{
    return getData([this] { return loadRanking(); });
}

Promise<CRanking::Teams> CRanking::loadRanking()
{
    log<CRanking>().info("loadRanking");
    const Value json = co_await server().loadRanking();
    Teams teams;
    for (const Value& item : json.items())
        teams.push_back(cmain.cteam->handleTeam(item));
    // Sorts `teams` in place, so the cached list and the returned one have the same order.
    setCache(sort(teams));
    co_return teams;
}

CRanking::Teams& CRanking::sort(Teams& teams)
{
    // Clubs with equal ranking keep the server's order.
    sortStable(teams, [](const auto& one, const auto& other) { return one->ranking < other->ranking; });
    return teams;
}

}
