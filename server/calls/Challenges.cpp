#include "server/Dice.h"
#include "server/Fixtures.h"
#include "server/Office.h"
#include "server/Rivals.h"
#include "server/Store.h"

#include <algorithm>

namespace server {

constexpr auto KIND = "challenges";
constexpr int PLACES = 8; // on the map of the challenges
constexpr double KICK_OFF = 10 * Time::SECOND; // after the challenge

// Where the list stands, each opponent has a place of his own.
static Value propose(Office& office, int position, const Value& others)
{
    std::vector<int> known { office.club->teamId };
    for (const Value& other : others.items())
        known.push_back(whole(other["teamId"]));
    const int seed = office.count("challenges");
    Dice dice(seed);
    // Mostly of the same level; some are one better, and worth more.
    const int level = office.club->level + (dice.number(4) == 0 ? 1 : 0);
    const int teamId = Rivals(office).find(level, 1, known, seed).front();
    return { { "teamId", teamId }, { "position", position }, { "changeTime", office.now + Time::HOUR },
        { "money", office.rules["matchmakerMoneyRewards"][0].number(0) * level },
        { "spectators", office.rules["matchmakerSpectatorRewards"][0].number(0) * level } };
}

static Value proposals(Office& office)
{
    const int own = office.club->teamId;
    Value list = office.store().load(KIND, own);
    if (list.isList())
        return list;
    list = Value::list();
    for (int position = 0; position < PLACES; ++position)
        list.push(propose(office, position, list));
    office.store().save(KIND, own, list);
    return list;
}

// Another one in the place of that opponent. Returns both.
static std::pair<Value, Value> replace(Office& office, int teamId)
{
    const Value list = proposals(office);
    Value changed = Value::list();
    std::pair<Value, Value> both;
    for (const Value& proposal : list.items()) {
        const bool isMeant = whole(proposal["teamId"]) == teamId;
        if (isMeant)
            both = { proposal, propose(office, whole(proposal["position"]), list) };
        changed.push(isMeant ? both.second : proposal);
    }
    if (both.first.isUndefined())
        throw Refusal("challenge.notFound");
    office.store().save(KIND, office.club->teamId, changed);
    return both;
}

static Value describe(Office& office, Value proposal)
{
    proposal.set("team", Rivals(office).describe(whole(proposal["teamId"])));
    return proposal;
}

static Value load(Office& office)
{
    const Value all = proposals(office);
    return { { "list", listOf(all.items(), [&](const Value& proposal) { return describe(office, proposal); }) } };
}

static Value start(Office& office, int teamId)
{
    if (office.club->matchLeft <= 0)
        throw Refusal("match.noMatchLeft");
    const Value proposal = replace(office, teamId).first;
    --office.club->matchLeft;
    Fixtures fixtures(office);
    const auto match = fixtures.arrange(
        Fixture::Challenge, 0, office.now + KICK_OFF, office.club->teamId, whole(proposal["teamId"]));
    match->money = whole(proposal["money"]);
    match->spectators = whole(proposal["spectators"]);
    fixtures.save(*match);
    Value json = fixtures.describe(*match);
    json.at("dom").set("matchLeft", office.club->matchLeft);
    return json;
}

static Value change(Office& office, int teamId)
{
    const auto [former, next] = replace(office, teamId);
    if (former["changeTime"].number() > office.now)
        throw Refusal("challenge.tooSoon");
    return describe(office, next);
}

std::vector<Call> challengeCalls()
{
    return {
        Office::call("GET", "/challenges", load),
        Office::call("POST", "/challenges/start", start, club("teamId")),
        Office::call("POST", "/challenges/change", change, club("teamId")),
    };
}

}
