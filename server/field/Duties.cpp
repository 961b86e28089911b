/*
 * Turns the skills of players into the strengths of a side, and into factors for injuries and lost
 * energy. One constant table lists which posts contribute to a strength, with which weights and
 * skills. forEachDuty() finds the entries of a post there, Ability rates a player for one of them,
 * and worthAt() and forceOf() form weighted means of the results. riskOf() and effortOf() don't
 * use the table but share weakness(). Nothing is kept between calls.
 */
#include "server/field/Duties.h"

#include "runtime/Numbers.h"
#include "server/club/Club.h"
#include "server/club/NewClub.h"
#include "server/club/Rules.h"
#include "server/field/Lineup.h"

#include <algorithm>

namespace server {

// Factor for the ability of a player at a post that isn't his own.
constexpr double STRANGE_POST = 0.85;
// The usual mean of a player's skills, as a part of the league's maximum.
constexpr double USUAL_QUALITY = 0.485;

namespace {

    struct Duty {
        char side; // first letter of the formations that the duty belongs to
        const char* post;
        // Counts relative to the other duties of the same part in forceOf(), and to the other
        // duties of the same post in worthAt().
        double weight;
        std::vector<const char*> skills;
    };
    struct Part {
        // Also the key in the stored form, so a renamed part no longer finds the values that were
        // stored before.
        const char* name;
        // Lets the loops over PARTS read and write the matching member of a Force without naming
        // it.
        double Force::* strength;
        std::vector<Duty> duties;
    };

}

// A post appears at most once in each part. sharedDuties() relies on this: a second entry would be
// counted twice.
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

namespace {

    // The skills of a player, including his gear.
    struct Ability {
        Ability(const Rules& rules, const Club& club, const Player& player)
            : post(player.post)
            , caracs(club.equipped(rules, player))
            , quality(qualityOf(caracs, rules))
        {
        }

        // The skills for the duty count as much as the overall quality.
        double at(const Duty& duty) const
        {
            double skill = 0;
            // A skill that the player lacks adds nothing, but still counts in the divisor below,
            // so it lowers the mean.
            for (const auto* name : duty.skills)
                if (const auto known = caracs.find(name); known != caracs.end())
                    skill += known->second * USUAL_QUALITY / usualSkill(duty.post, name);
            // A player with a quality of 0.485 and skills at their usual values gets 0.485 at his
            // own post, and 0.485 * 0.85 = 0.412 at another.
            return (quality + skill / double(duty.skills.size())) / 2 * (post == duty.post ? 1 : STRANGE_POST);
        }

        // Refers to the player's own string, so an Ability must not outlive the player.
        const std::string& post;
        // Has to stay declared before `quality`, which is computed from it: members are
        // initialised in this order.
        const Caracs caracs;
        const double quality;
    };

    // Calls `call` with the index in PARTS and the duty, for each duty of that post.
    template <class F> void forEachDuty(std::string_view formation, std::string_view post, F call)
    {
        // The formation must not be empty, since its first letter is read.
        for (std::size_t part = 0; part < std::size(PARTS); ++part)
            for (const auto& duty : PARTS[part].duties)
                if (formation.front() == duty.side && post == duty.post)
                    call(part, duty);
    }

}

int sharedDuties(std::string_view formation, std::string_view post, std::string_view other)
{
    int shared = 0;
    // Compares each duty of one post with each of the other. RB and TE in an attack share running
    // and holding, which gives 2.
    forEachDuty(formation, post, [&](std::size_t part, const Duty&) {
        forEachDuty(formation, other, [&](std::size_t otherPart, const Duty&) { shared += part == otherPart; });
    });
    return shared;
}

double worthAt(
    const Rules& rules, const Club& club, const Player& player, std::string_view formation, std::string_view post)
{
    const Ability ability(rules, club, player);
    double sum = 0, weight = 0;
    forEachDuty(formation, post, [&](std::size_t, const Duty& duty) {
        sum += duty.weight * ability.at(duty);
        weight += duty.weight;
    });
    // A post without duties in this formation has no weight to divide by. The overall quality then
    // stands in, without the factor for a strange post.
    return weight ? sum / weight : ability.quality;
}

Force forceOf(const Rules& rules, const Club& club, const Lineup& lineup, double time)
{
    double sums[std::size(PARTS)] {}, weights[std::size(PARTS)] {};
    for (const Value& place : lineup.players().items()) {
        const auto* const player = club.find(toInt(place["playerId"].number()));
        // A player who is no longer found adds neither strength nor weight, so the means are those
        // of the others.
        if (!player)
            continue;
        const Ability ability(rules, club, *player);
        const double form = club.formOf(rules, *player, time);
        // One player can have places in several formations, and contributes to the duties of each.
        for (const auto& [formation, slot] : place["positions"].entries()) {
            const auto post = rules["usStrategies"][formation][toInt(slot.number())]["post"].text();
            forEachDuty(formation, post, [&](std::size_t part, const Duty& duty) {
                sums[part] += duty.weight * ability.at(duty) * form;
                weights[part] += duty.weight;
            });
        }
    }
    Force force;
    const double helped = 1 + club.total(rules, "strategy");
    // A mean, not a sum: an RB at 0.6 and two OL at 0.4 give running (3 * 0.6 + 2 * 0.4) / 5 =
    // 0.52. A part to which nobody contributes keeps the initial value of Force, without the help
    // of the club.
    for (std::size_t part = 0; part < std::size(PARTS); ++part)
        if (weights[part])
            force.*PARTS[part].strength = sums[part] / weights[part] * helped;
    return force;
}

// Returns less than 1 for a player who is better at the skill than usual in his league.
static double weakness(const Rules& rules, const Club& club, const Player& player, const char* skill)
{
    constexpr double USUAL = 0.45, LEAST = 0.3;
    const auto caracs = club.equipped(rules, player);
    const auto known = caracs.find(skill);
    // An unknown skill counts as usual and gives a factor of 1. The lower bound of 1 keeps the
    // division valid.
    const double share = known == caracs.end() ? USUAL : known->second / std::max(rules.caracMax(club.level), 1.0);
    // A share of 0.65 gives 0.8. From a share of 1.15 on, the factor stays at 0.3, so it never
    // reaches 0.
    return std::max(1 + USUAL - share, LEAST);
}

double riskOf(const Rules& rules, const Club& club, const Player& player, double time)
{
    constexpr double OF_TIRED = 2;
    const double tired = 1 - club.energyOf(rules, player, time) / 100;
    // With usual toughness, the risk is 1 at an energy of 100, 2 at 50 and 3 at 0.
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

Force readForce(const Value& kept)
{
    Force force;
    // A part that is absent from the stored record reads as 1.
    for (const auto& part : PARTS)
        force.*part.strength = kept[part.name].number(1);
    return force;
}

}
