/*
 * Loads leagues and matches from the server and turns the replies into objects. handleLeague() is
 * the common step: it fills a league, sorts its table, sets the places and signals the update.
 * Data of the manager's league goes into the one object `league`, so whoever holds or listens to
 * it sees each change. The league of another club gets an object of its own, unless it is the same
 * league.
 */
#include "game/league/CLeague.h"

#include "core/ArrayUtils.h"
#include "core/Log.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CPush.h"
#include "game/CServer.h"
#include "game/match/CMatch.h"
#include "game/team/CTeam.h"
#include "runtime/Sort.h"

#include <tuple>

namespace game {

CLeague::CLeague(CMain& root)
    : CCache(root)
    , league(make<League>())
{
    league->own = true;
    // The last argument is ranksClubs: outside the cup mode, data that comes this way sorts the
    // table but leaves the places stored in the clubs alone.
    cmain.cteam->mergeBy<League>(
        [this](const Value& json, const Ref<League>& known) { return handleLeague(json, known, C::HCUP_MODE); });
}

Promise<Ref<League>> CLeague::getMyLeague()
{
    log<CLeague>().info("getMyLeague");
    return getData([this] { return loadLeague(); }, true);
}

Promise<Ref<League>> CLeague::loadLeague(Ref<Team> team)
{
    log<CLeague>().info("loadLeague", team ? team->toString() : "");
    const bool isMine = !team || team == cmain.team;
    if (isMine)
        resetUpdateTime();
    const Value json = co_await server().loadLeague(team ? CServer::Id(team->teamId) : CServer::Id());
    // Another club may play in the same league as the manager's.
    if (!isMine && idIn(json, "leagueId") != league->leagueId) {
        const auto other = handleLeague(json);
        // The level comes from the club here, whatever the reply contains.
        other->level = unsigned(team->level);
        co_return other;
    }
    // Comes before handleLeague(), which notifies the listeners.
    setCache(league);
    handleLeague(json, league);
    cmain.cpush->league(*league);
    co_return league;
}

Promise<std::vector<Ref<Match>>> CLeague::loadLeagueMatches(Ref<Team> team)
{
    log<CLeague>().info("loadLeagueMatches", team ? team->toString() : "");
    const Value json = co_await server().loadLeagueMatches(team ? CServer::Id(team->teamId) : CServer::Id());
    auto matches = cmain.cmatch->handleMatches(json);
    co_return CMatch::sortMatches(matches);
}

Ref<League> CLeague::handleLeague(const Value& json, Ref<League> merged, bool ranksClubs)
{
    if (!merged)
        merged = make<League>();
    JSONUtils::fromJSON(merged, json, cmain.cteam->provider());
    // Sorting and ranking dereference every row, so null entries have to go first.
    ArrayUtils::removeNull(merged->teams);
    ArrayUtils::removeNull(merged->matchs);
    sortTeams(*merged);
    // Places count from 0 here, so the leader gets 0, while League::riseOf() expects 1 for him.
    for (int place = 0; place < int(merged->teams.size()); ++place) {
        auto& row = *merged->teams[std::size_t(place)];
        row.ranking = place;
        if (row.team && ranksClubs)
            row.team->setRanking(place);
    }
    merged->signalUpdated.dispatch();
    return merged;
}

void CLeague::sortTeams(League& sorted)
{
    // Tuples compare from left to right, and the minus signs put higher values first: with 10
    // points each, 5 goals come before 3, as -5 < -3. The team id settles full ties, so the order
    // doesn't depend on that of the reply.
    const auto merit
        = [](const LeagueTeam& row) { return std::tuple(-row.points, -row.goals, -row.wins, row.teamId()); };
    sortStable(sorted.teams, [&](const auto& one, const auto& other) { return merit(*one) < merit(*other); });
}

}
