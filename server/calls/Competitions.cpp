#include "server/Cups.h"
#include "server/Guilds.h"
#include "server/History.h"
#include "server/Office.h"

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

// National teams play in none.
static Ref<Season> seasonIn(Office& office, const Value& fields)
{
    const int teamId = teamIn(office, fields);
    if (teamId >= NATIONS)
        throw Refusal("team.notFound");
    return League(office).of(teamId);
}

static Value loadLeague(Office& office, const Value& fields)
{
    return League(office).describe(*seasonIn(office, fields));
}

static Value loadLeagueMatches(Office& office, const Value& fields)
{
    return Fixtures(office).describe(League(office).matches(*seasonIn(office, fields)));
}

static Ref<Cup> cupIn(Office& office, const Value& fields)
{
    const auto cup = Cups(office).of(teamIn(office, fields));
    if (!cup)
        throw Refusal("hcup.noHCup");
    return cup;
}

static Value loadCup(Office& office, const Value& fields) { return Cups(office).describe(*cupIn(office, fields)); }

static Value leaveCup(Office& office, const Value&)
{
    const auto cup = cupIn(office, {});
    if (!Cups(office).rankOf(office.club->teamId, *cup))
        throw Refusal("hcup.notFinished");
    Cups(office).leave(*cup);
    return nullptr;
}

static Value loadRecords(Office& office, const Value& fields)
{
    return { { "list", History(office).of(teamIn(office, fields)) } };
}

// The first places, and his own.
static Value loadRanking(Office& office, const Value&)
{
    auto clubs = office.ranking.best(RANKED);
    if (const int own = office.club->teamId; !std::ranges::count(clubs, own))
        clubs.push_back(own);
    const Guilds guilds(office);
    Value list = Value::list();
    for (const int teamId : clubs) {
        Value club = office.describeBriefly(teamId);
        club.set("ranking", office.ranking.placeOf(teamId, whole(club["spectators"])));
        const auto guild = guilds.of(teamId);
        club.set("guild", guild ? Value({ { "guildId", guild->guildId }, { "name", guild->name } }) : Value(nullptr));
        list.push(club);
    }
    return list;
}

std::span<const Call> competitionCalls()
{
    static const Call CALLS[] {
        { "GET", "/league", Office::call(loadLeague) },
        { "GET", "/league/matches", Office::call(loadLeagueMatches) },
        { "GET", "/hcup", Office::call(loadCup) },
        { "POST", "/hcup/leave", Office::call(leaveCup) },
        { "GET", "/records", Office::call(loadRecords) },
        { "GET", "/teams/ranking", Office::call(loadRanking) },
    };
    return CALLS;
}

}
