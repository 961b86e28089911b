/*
 * Answers the calls about matches: listing them, arranging a friendly, following a match under
 * way, replaying a finished one and choosing an attack. matchCalls() ties each path to a function,
 * which finds its matches through Fixtures and usually returns them as Fixtures::describe()
 * presents them. loadPhase() and loadReplay() share begun() as their gate and then part ways on
 * whether the match has been played. ownMatches() decides which matches count as the manager's, so
 * select() can only reach those.
 */
#include "server/club/NewClub.h"
#include "server/competition/Contest.h"
#include "server/competition/League.h"
#include "server/competition/WorldCups.h"
#include "server/office/Office.h"
#include "server/office/Playbook.h"
#include "server/office/Rivals.h"

#include <algorithm>

namespace server {

constexpr double KICK_OFF = 10 * Time::SECOND; // time between the request for a friendly and the match

// Returns the matches of the manager's club and of his national team.
static std::vector<Ref<Fixture>> ownMatches(Office& office)
{
    Fixtures fixtures(office);
    auto matches = fixtures.of(office.club->teamId);
    // An id of 0 means that the club has no national team, so nothing is added.
    if (const int nation = WorldCups::nationOf(office.store(), office.club->teamId)) {
        const auto others = fixtures.of(nation);
        matches.insert(matches.end(), others.begin(), others.end());
    }
    return matches;
}

// Returns the matches of a club that nobody plays. The club may be in several leagues: only the matches of
// the league that the manager sees are among them.
static std::vector<Ref<Fixture>> matchesOf(Office& office, int teamId)
{
    auto matches = Fixtures(office).of(teamId);
    // All league matches go first, and the loop below puts back those of the visible league.
    // Without this step they would be listed twice.
    std::erase_if(matches, [](const auto& match) { return match->type == Fixture::League; });
    for (const auto& match : Fixtures(office).current(League(office).of(teamId)->matches))
        if (match->dom == teamId || match->ext == teamId)
            matches.push_back(match);
    // The league matches were appended at the end, so the order by start has to be restored.
    std::ranges::sort(matches, {}, &Fixture::startTime);
    return matches;
}

static Value load(Office& office, const Value& teamId)
{
    const auto club = office.clubOf(teamId);
    Fixtures fixtures(office);
    // Ids up to and including OTHER_CLUBS need the league filter of matchesOf(); for higher ids
    // the plain list is enough.
    return fixtures.describe(club == office.club ? ownMatches(office)
            : club->teamId > OTHER_CLUBS         ? fixtures.of(club->teamId)
                                                 : matchesOf(office, club->teamId));
}

// Returns the running matches of the manager's teams and of his league.
static Value loadRunning(Office& office)
{
    Fixtures fixtures(office);
    auto matches = ownMatches(office);
    for (const auto& match : fixtures.current(League(office).of(office.club->teamId)->matches))
        if (match->dom != office.club->teamId && match->ext != office.club->teamId)
            matches.push_back(match);
    std::erase_if(matches, [&](const auto& match) { return !match->isRunning(office.now); });
    return fixtures.describe(matches);
}

// Arranges a friendly against the given club, or against one found by level if none is given. A
// request at second 1000 gives a start at second 1010; until then begun() refuses the match as not
// started.
static Value start(Office& office, const Value& teamId)
{
    const int own = office.club->teamId;
    const int opponent = teamId.isUndefined()
        ? Rivals(office).find(office.club->level, 1, { own }, office.count("friendlies")).front()
        : whole(teamId);
    // A club can't play against itself.
    if (office.clubOf(opponent) == office.club)
        throw Refusal("team.notFound");
    Fixtures fixtures(office);
    return fixtures.describe(*fixtures.arrange(Fixture::Friendly, 0, office.now + KICK_OFF, own, opponent));
}

// Returns a match that has kicked off. A start exactly at the present moment counts as begun.
static Ref<Fixture> begun(Office& office, int matchId)
{
    const auto match = Fixtures(office).current(matchId);
    if (!match)
        throw Refusal("match.expired");
    if (match->startTime > office.now)
        throw Refusal("match.notStarted");
    return match;
}

static Value loadPhase(Office& office, int matchId)
{
    const auto match = begun(office, matchId);
    if (match->played)
        throw Refusal("match.finished");
    return Contest(office, *match).phase();
}

static Value loadReplay(Office& office, int matchId)
{
    const auto match = begun(office, matchId);
    if (!match->played)
        throw Refusal("match.running");
    Contest contest(office, *match);
    // The phases come from a Contest built anew from the match, so they are shown only if it
    // confirms that they are as played.
    if (!contest.isAsPlayed())
        throw Refusal("match.expired");
    Value replay = Fixtures(office).describe(*match);
    replay.set("phases", contest.phases());
    return replay;
}

// Chooses an attack for a running match of the manager's teams. Older clients don't say for which one: for the first.
static void select(Office& office, const Value& matchId, int strategyId)
{
    const auto matches = ownMatches(office);
    // The id is converted only if there is one. A match of other teams isn't found here and is
    // refused like a finished one.
    const auto match = std::ranges::find_if(matches, [&](const auto& each) {
        return each->isRunning(office.now) && (matchId.isUndefined() || each->matchId == whole(matchId));
    });
    if (match == matches.end())
        throw Refusal("match.finished");
    // In a national match the strategy must come from the national team's playbook and be chosen
    // under its id, not the club's.
    const int nation = WorldCups::nationOf(office.store(), office.club->teamId);
    const bool isNational = nation && ((*match)->dom == nation || (*match)->ext == nation);
    const auto club = isNational ? office.clubOf(nation) : office.club;
    const Value strategy = Playbook(office, *club).strategy(strategyId);
    if (!strategy["offensive"].flag())
        throw Refusal("strategy.notFound");
    Fixtures(office).choose(**match, club->teamId, strategy);
}

// Tries out a strategy without any fixture; checked() handles the manager's input before the
// rehearsal.
static Value test(Office& office, const Value& strategy)
{
    return Contest::rehearse(office, Playbook(office, *office.club).checked(strategy));
}

std::vector<Call> matchCalls()
{
    // The fields must stand in the order of the function's parameters. A parameter of type Value
    // may arrive undefined, as in start() and select().
    return {
        Office::call("GET", "/matches", load, club("teamId")),
        Office::call("POST", "/matches", start, club("teamId")),
        Office::call("GET", "/matches/running", loadRunning),
        Office::call("GET", "/matches/phase", loadPhase, id("matchId"), id("phaseId")),
        Office::call("GET", "/matches/replay", loadReplay, id("matchId")),
        Office::call("POST", "/matches/selectStrategy", select, id("matchId"), id("strategyId"), id("phaseId")),
        Office::call("GET", "/matches/test", test, record("strategy"), number("ballPosition", 0, 100)),
    };
}

}
