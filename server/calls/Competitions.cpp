#include "server/League.h"
#include "server/Office.h"
#include "server/Rivals.h"

#include <algorithm>

namespace server {

constexpr int RANKED = 100;

static int teamIn(Office& office, const Value& fields)
{
    const auto club = office.clubOf(fields["teamId"]);
    if (!club)
        throw Refusal("team.notFound");
    return club->teamId;
}

static Value loadLeague(Office& office, const Value& fields)
{
    League league(office);
    return league.describe(*league.of(teamIn(office, fields)));
}

static Value loadLeagueMatches(Office& office, const Value& fields)
{
    League league(office);
    return Fixtures(office).describe(league.matches(*league.of(teamIn(office, fields))));
}

static Value loadRanking(Office& office, const Value&) { return Rivals(office).best(RANKED); }

std::span<const Call> competitionCalls()
{
    static const Call CALLS[] {
        { "GET", "/league", Office::call(loadLeague) },
        { "GET", "/league/matches", Office::call(loadLeagueMatches) },
        { "GET", "/teams/ranking", Office::call(loadRanking) },
    };
    return CALLS;
}

}
