/*
 * Answers questions about the league, cup, records and ranking of a club; leaving a cup is the one
 * request here that is meant to change something. The team id is first resolved to a club, then a
 * season, a cup or a history is looked up for it and described. `seasonIn` and `cupIn` throw when
 * there is none to show, so their callers can use the result directly.
 */
#include "server/club/NewClub.h"
#include "server/competition/Cups.h"
#include "server/competition/History.h"
#include "server/guild/Guilds.h"
#include "server/office/Office.h"

#include <algorithm>

namespace server {

constexpr int RANKED = 100;

// Returns the season that a club is playing. Throws for national teams, which play in no league.
static Ref<Season> seasonIn(Office& office, const Value& teamId)
{
    const int id = office.clubOf(teamId)->teamId;
    // Ids from `NATIONS` upwards belong to national teams, and are turned away before a league is
    // looked up.
    if (id >= NATIONS)
        throw Refusal("team.notFound");
    return League(office).of(id);
}

static Value loadLeague(Office& office, const Value& teamId)
{
    return League(office).describe(*seasonIn(office, teamId));
}

static Value loadLeagueMatches(Office& office, const Value& teamId)
{
    Fixtures fixtures(office);
    return fixtures.describe(fixtures.current(seasonIn(office, teamId)->matches));
}

static Ref<Cup> cupIn(Office& office, const Value& teamId)
{
    const auto cup = Cups(office).of(office.clubOf(teamId)->teamId);
    if (!cup)
        throw Refusal("hcup.noHCup");
    return cup;
}

static Value loadCup(Office& office, const Value& teamId) { return Cups(office).describe(*cupIn(office, teamId)); }

static void leaveCup(Office& office)
{
    const auto cup = cupIn(office, {});
    // Without a rank the club is still playing in the cup, and can't leave it.
    if (!Cups(office).rankOf(office.club->teamId, *cup))
        throw Refusal("hcup.notFinished");
    Cups(office).leave(*cup);
}

static Value loadRecords(Office& office, const Value& teamId)
{
    return { { "list", History(office).of(office.clubOf(teamId)->teamId) } };
}

// Describes the clubs on the first places of the ranking, and the manager's own club.
static Value loadRanking(Office& office)
{
    auto clubs = office.ranking.best(RANKED);
    // Added at the end, and only when it isn't among the best already, so the list has at most 101
    // clubs and none twice.
    if (const int own = office.club->teamId; !std::ranges::count(clubs, own))
        clubs.push_back(own);
    const Guilds guilds(office);
    Value list = Value::list();
    for (const int teamId : clubs) {
        Value club = office.describeBriefly(teamId);
        // The place is asked for instead of counted along the list, as the manager's own club may
        // be far below the last one shown.
        club.set("ranking", office.ranking.placeOf(teamId, whole(club["spectators"])));
        const auto guild = guilds.of(teamId);
        club.set("guild", guild ? Value({ { "guildId", guild->guildId }, { "name", guild->name } }) : Value(nullptr));
        list.push(club);
    }
    return list;
}

std::vector<Call> competitionCalls()
{
    return {
        Office::call("GET", "/league", loadLeague, club("teamId")),
        Office::call("GET", "/league/matches", loadLeagueMatches, club("teamId")),
        Office::call("GET", "/hcup", loadCup, club("teamId")),
        Office::call("POST", "/hcup/leave", leaveCup),
        Office::call("GET", "/records", loadRecords, club("teamId")),
        Office::call("GET", "/teams/ranking", loadRanking),
    };
}

}
