/*
 * Offers each club a map of eight opponents to challenge. The list is drawn when it is first
 * needed and then kept in the store under the club's id. Starting a match and changing an opponent
 * both go through `replace`, which puts a newly drawn opponent in the same place and saves the
 * list. A started challenge becomes a fixture that carries the rewards promised on the map.
 */
#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/competition/Challenge.h"
#include "server/competition/Fixtures.h"
#include "server/office/Office.h"
#include "server/office/Rivals.h"
#include "server/store/Store.h"

#include <algorithm>

namespace server {

using core::WRITTEN;
using Challenges = std::vector<Ref<Challenge>>;

constexpr auto KIND = "challenges";
constexpr int PLACES = 8; // places on the map of the challenges
constexpr double KICK_OFF = 10 * Time::SECOND; // time between the manager's challenge and the match

const Fields& Challenge::fields() const
{
    // Stored lists are read back by these keys, so renaming one would lose its value in the lists
    // already saved.
    static const Fields fields {
        { "teamId", &Challenge::teamId, WRITTEN },
        { "position", &Challenge::position, WRITTEN },
        { "changeTime", &Challenge::changeTime, WRITTEN },
        { "money", &Challenge::money, WRITTEN },
        { "spectators", &Challenge::spectators, WRITTEN },
    };
    return fields;
}

// Chooses an opponent for a place on the map, who isn't on the map already.
static Ref<Challenge> propose(Office& office, int position, const Challenges& others)
{
    // The club's own id comes first, so that it is never proposed as its own opponent.
    std::vector<int> known { office.club->teamId };
    for (const auto& other : others)
        known.push_back(other->teamId);
    const int seed = office.count("challenges");
    Dice dice(seed);
    // Every fourth opponent is one level higher, and brings a larger reward.
    const int level = office.club->level + (dice.number(4) == 0 ? 1 : 0);
    const auto challenge = make<Challenge>();
    challenge->teamId = Rivals(office).find(level, 1, known, seed).front();
    challenge->position = position;
    // For an hour `change` refuses to swap this opponent. `start` doesn't look at the time, so a
    // match can be played at once.
    challenge->changeTime = office.now + Time::HOUR;
    challenge->money = toInt(office.rules["matchmakerMoneyRewards"][0].number(0) * level);
    challenge->spectators = toInt(office.rules["matchmakerSpectatorRewards"][0].number(0) * level);
    return challenge;
}

static void save(const Office& office, const Challenges& list)
{
    office.store().save(KIND, office.club->teamId, core::JSONUtils::toJSON(list));
}

static Challenges loadAll(Office& office)
{
    Challenges list;
    if (const Value stored = office.store().load(KIND, office.club->teamId); stored.isList()) {
        core::JSONUtils::fromJSONArray(list, stored);
        return list;
    }
    for (int position = 0; position < PLACES; ++position)
        list.push_back(propose(office, position, list));
    // Saved at once, so that the next request finds the opponents that the manager was shown.
    save(office, list);
    return list;
}

// Replaces an opponent. Returns the former challenge and the new one.
static std::pair<Ref<Challenge>, Ref<Challenge>> replace(Office& office, int teamId)
{
    auto list = loadAll(office);
    const auto found = std::ranges::find(list, teamId, &Challenge::teamId);
    if (found == list.end())
        throw Refusal("challenge.notFound");
    // The former opponent is still in the list here, which keeps it from being drawn again for its
    // own place.
    const auto next = propose(office, (*found)->position, list);
    const auto former = std::exchange(*found, next);
    save(office, list);
    return { former, next };
}

static Value describe(Office& office, const Challenge& challenge)
{
    Value json = challenge.toJSON();
    json.set("team", Rivals(office).describe(challenge.teamId));
    return json;
}

static Value load(Office& office)
{
    return { { "list", listOf(loadAll(office), [&](const auto& each) { return describe(office, *each); }) } };
}

static Value start(Office& office, int teamId)
{
    if (office.club->matchLeft <= 0)
        throw Refusal("match.noMatchLeft");
    // Also checks that the opponent is on the map, since `replace` throws when it isn't. The
    // former challenge holds the rewards that the manager saw.
    const auto challenge = replace(office, teamId).first;
    --office.club->matchLeft;
    Fixtures fixtures(office);
    const auto match
        = fixtures.arrange(Fixture::Challenge, 0, office.now + KICK_OFF, office.club->teamId, challenge->teamId);
    // The rewards aren't among the arguments of `arrange`, so they are set afterwards and the
    // match is saved with them.
    match->money = challenge->money;
    match->spectators = challenge->spectators;
    fixtures.save(*match);
    Value json = fixtures.describe(*match);
    json.at("dom").set("matchLeft", office.club->matchLeft);
    return json;
}

static Value change(Office& office, int teamId)
{
    const auto [former, next] = replace(office, teamId);
    if (former->changeTime > office.now)
        throw Refusal("challenge.tooSoon");
    return describe(office, *next);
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
