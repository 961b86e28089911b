/*
 * Turns a lineup into the strengths of a side in a match, and tells how easily a player gets hurt
 * and tired. One table ties each strength to the posts that bear on it, and forceOf() takes
 * weighted means over the places in the lineup that match it. The same table gives describe() and
 * readForce() their names, so a name changed there is no longer found in what was kept before.
 * Risk and effort instead compare a single skill with what the league allows.
 */
#include "server/Duties.h"

#include "runtime/Numbers.h"
#include "server/Club.h"
#include "server/Lineup.h"
#include "server/Rules.h"

#include <algorithm>

namespace server {

// At a post that he hasn't learned.
constexpr double STRANGE_POST = 0.85;
// The mean of all skills of a player, of the most that his league allows.
constexpr double USUAL_QUALITY = 0.485;

namespace {

    // Counts once for each formation in which a player has that post. The side is the first letter
    // of the formation's name.
    struct Duty {
        char side; // of the formations that have it
        const char* post;
        double weight;
        std::vector<const char*> skills;
    };
    // With the pointer to a member, the loops below can fill, write and read a strength without
    // naming it.
    struct Part {
        const char* name;
        double Force::* strength;
        std::vector<Duty> duties;
    };

}

// The weights matter only within one strength. With an RB worth 0.6 and one OL worth 0.4, running
// is (3 * 0.6 + 1 * 0.4) / 4 = 0.55.
static const Part PARTS[] {
    { "running", &Force::running,
        { { 'A', "RB", 3, { "dribble", "dodge", "attackSpeed", "speed" } }, { 'A', "OL", 1, { "block", "strength" } },
            { 'A', "C", 1, { "block", "strength" } }, { 'A', "TE", 1, { "block", "strength" } } } },
    { "passing", &Force::passing,
        { { 'A', "QB", 5, { "passPrecision", "passForce", "passDistancePrecision" } },
            { 'A', "WR", 2, { "passReception", "passReceptionRange", "attackSpeed", "dodge", "speed" } },
            { 'A', "TE", 1, { "passReception", "speed" } }, { 'A', "OL", 0.5, { "block", "strength" } },
            { 'A', "C", 0.5, { "block", "strength" } } } },
    { "holding", &Force::holding,
        { { 'A', "RB", 3, { "fumble" } }, { 'A', "WR", 1, { "fumble" } }, { 'A', "TE", 1, { "fumble" } },
            { 'A', "QB", 1, { "fumble" } } } },
    { "tackling", &Force::tackling,
        { { 'D', "DL", 2, { "tackle", "strength" } }, { 'D', "LB", 2, { "tackle", "defenseSpeed", "antiDodge" } },
            { 'D', "S", 1, { "tackle", "defenseSpeed", "speed" } } } },
    { "covering", &Force::covering,
        { { 'D', "CB", 3, { "passReceptionRange", "defenseSpeed", "antiDodge", "speed" } },
            { 'D', "S", 2, { "passReceptionRange", "defenseSpeed", "antiDodge", "speed" } },
            { 'D', "LB", 1, { "defenseSpeed", "antiDodge" } }, { 'D', "DL", 1, { "tackle", "strength" } } } },
    { "stripping", &Force::stripping,
        { { 'D', "DL", 1, { "antiFumble" } }, { 'D', "LB", 1, { "antiFumble" } }, { 'D', "CB", 1, { "antiFumble" } },
            { 'D', "S", 1, { "antiFumble" } } } },
    { "kicking", &Force::kicking, { { 'S', "K", 1, { "kickForce" } } } },
    { "shooting", &Force::shooting, { { 'S', "K", 1, { "kickPrecision" } } } },
    { "returning", &Force::returning, { { 'S', "KR", 1, { "kickReception", "kickReceptionRange", "speed" } } } },
};

// What he is good at there counts as much as all that he can do.
static double worthAt(const Caracs& caracs, const Duty& duty, const Rules& rules)
{
    // A skill at its usual value for the post adds just USUAL_QUALITY, so posts with high and low
    // usual skills can be compared.
    double skill = 0;
    for (const auto* name : duty.skills)
        if (const auto known = caracs.find(name); known != caracs.end())
            skill += known->second * USUAL_QUALITY / usualSkill(duty.post, name);
    // A skill that he lacks adds nothing but is still divided by, so it pulls the mean down.
    return (qualityOf(caracs, rules) + skill / double(duty.skills.size())) / 2;
}

Force forceOf(const Rules& rules, const Club& club, const Lineup& lineup, double time)
{
    constexpr auto COUNT = std::size(PARTS);
    double sums[COUNT] {}, weights[COUNT] {};
    for (const Value& place : lineup.players().items()) {
        const auto player = std::ranges::find(
            club.players, toInt(place["playerId"].number()), [](const auto& each) { return each->playerId; });
        // A place whose player isn't in the club adds neither strength nor weight.
        if (player == club.players.end())
            continue;
        const auto caracs = club.equipped(rules, **player);
        const double form = club.formOf(rules, **player, time);
        for (const auto& [formation, slot] : place["positions"].entries()) {
            const auto post = rules["usStrategies"][formation][toInt(slot.number())]["post"].text();
            for (std::size_t part = 0; part < COUNT; ++part)
                for (const auto& duty : PARTS[part].duties)
                    if (formation.front() == duty.side && post == duty.post) {
                        // Form and a strange post lower the sum but not the weight, so they lower
                        // the mean, too.
                        const double learned = (*player)->post == post ? 1 : STRANGE_POST;
                        sums[part] += duty.weight * worthAt(caracs, duty, rules) * form * learned;
                        weights[part] += duty.weight;
                    }
        }
    }
    Force force;
    // The bonus is a share: a total of 0.1 makes each strength that has a weight 1.1 times as
    // high. One without a weight keeps the value that Force starts with, which also avoids a
    // division by zero.
    const double helped = 1 + club.total(rules, "strategy");
    for (std::size_t part = 0; part < COUNT; ++part)
        if (weights[part])
            force.*PARTS[part].strength = sums[part] / weights[part] * helped;
    return force;
}

// Less than 1 for who is better at it than others of his league.
static double weakness(const Rules& rules, const Club& club, const Player& player, const char* skill)
{
    // A skill at 45% of the league's limit gives 1, at 75% it gives 0.7, and LEAST stops very high
    // ones. A skill that isn't there counts as usual.
    constexpr double USUAL = 0.45, LEAST = 0.3;
    const auto caracs = club.equipped(rules, player);
    const auto known = caracs.find(skill);
    const double share = known == caracs.end() ? USUAL : known->second / std::max(rules.caracMax(club.level), 1.0);
    return std::max(1 + USUAL - share, LEAST);
}

double riskOf(const Rules& rules, const Club& club, const Player& player, double time)
{
    // Energy is a percentage. At 50 the risk is twice that of a rested player, at 0 three times.
    constexpr double OF_TIRED = 2;
    const double tired = 1 - club.energyOf(rules, player, time) / 100;
    return weakness(rules, club, player, "toughness") * (1 + OF_TIRED * tired);
}

double effortOf(const Rules& rules, const Club& club, const Player& player)
{
    return weakness(rules, club, player, "endurance");
}

Value describe(const Force& force)
{
    Value json = Value::record();
    for (const auto& part : PARTS)
        json.set(part.name, force.*part.strength);
    return json;
}

// A strength that wasn't kept as a number becomes the usual one given by the caller. The plan
// isn't in the table, so it isn't restored here.
Force readForce(const Value& kept, double usual)
{
    Force force;
    for (const auto& part : PARTS)
        force.*part.strength = kept[part.name].number(usual);
    return force;
}

}
