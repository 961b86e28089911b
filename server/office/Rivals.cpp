/*
 * Describes and rates clubs and national teams, picks opponents, and moves unplayed clubs between
 * league levels. Ratings of unplayed teams are computed from id and level, those of played ones
 * from their players. The ids on each level are stored as lists, which find() reads and promote()
 * keeps in step with the levels that the office knows. The static methods need only the rules, and
 * provide the plans of teams that nobody plays.
 */
#include "server/office/Rivals.h"

#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/club/NewClub.h"
#include "server/office/Office.h"
#include "server/store/Store.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <set>

namespace server {

constexpr auto LEVELS = "levelClubs"; // ids of the clubs on each level
constexpr double MOST_ANSWERS = 20; // most defences added to those that a club always uses
constexpr double CLEAR_HABIT = 0.5; // how often a defence has to stand the same way before attacks answer it

Value Rivals::describe(int teamId)
{
    if (teamId >= NATIONS) {
        const Value nation = _office.store().load(NATION, std::to_string(teamId));
        return { { "teamId", teamId }, { "name", nation["country"] }, { "country", nation["country"] },
            { "level", nation["level"] }, { "worldcup", true }, { "quality", strength(teamId) } };
    }
    const bool isOther = teamId <= OTHER_CLUBS;
    // Null for an unplayed club, whose name and fans then follow from its id without loading it.
    const auto club = isOther ? nullptr : _office.clubOf(teamId);
    const int fans = club ? club->spectators : fansOf(teamId);
    return { { "teamId", teamId }, { "name", club ? club->name : clubName(teamId) },
        { "country", club ? club->country : "us" }, { "level", _office.levelOf(teamId) }, { "spectators", fans },
        { "ranking", _office.ranking.placeOf(teamId, fans) }, { "quality", strength(teamId) } };
}

double Rivals::strength(const Rules& rules, int teamId, int level)
{
    // Every fourth club is weaker than its league, and clubs of high leagues have trained for years.
    const bool isInDecline = teamId <= OTHER_CLUBS && teamId % 4 == 0;
    // Dice(teamId) chooses the club's name, which mustn't tell how strong it is.
    Dice dice(~teamId);
    // A percentage of what the level allows. The level adds a little: at level 20 the factor is 1
    // + 400 / 2400, or about 1.17. If caracMax() gave 10 and the part were 50, the product would
    // be 583, and the strength 5.83.
    const double part = isInDecline ? dice.between(25, 33) : dice.between(42, 53);
    return nearest(rules.caracMax(level) * (1 + level * level / 2400.0) * part) / 100;
}

double Rivals::strength(int teamId, double time)
{
    // The level of a national team comes from its record, so `time` makes no difference to it.
    return strength(_office.rules, teamId,
        teamId < NATIONS ? _office.levelOf(teamId, time)
                         : whole(_office.store().load(NATION, std::to_string(teamId))["level"]));
}

double Rivals::strength(int teamId)
{
    if (!_office.isPlayed(teamId))
        return strength(teamId, _office.now);
    const auto club = _office.clubOf(teamId);
    double sum = 0;
    for (const auto& player : club->players)
        sum += player->quality(_office.rules);
    // The mean has two decimals: qualities of 5.5, 6 and 6.25 give 5.92. An empty squad is divided
    // by 1 instead of 0 and gets 0.
    return nearest(100 * sum / double(std::max<std::size_t>(club->players.size(), 1))) / 100;
}

static Value playsOf(const Rules& rules, const std::vector<const char*>& types)
{
    return listOf(types, [&](const char* type) {
        return Value::record({ { "type", type }, { "me", rules["usRealStrategies"][type] } });
    });
}

Value Rivals::plans(const Rules& rules, Style style)
{
    // Indexed by Style, so the rows must stay in the order of that enum. Repeating a type gives it
    // a larger share of the attacks.
    static const std::vector<const char*> ATTACKS[] { { "A1", "A2", "A3" }, { "A1", "A2", "A2" },
        { "A1", "A1", "A1", "A3", "A3" } };
    return Value::list({ Value::record(
        { { "data", rules["defaultStrategy"]["data"] }, { "attacks", playsOf(rules, ATTACKS[style]) } }) });
}

// The more the other club prefers passes or runs, the more defences against them are in the plans. Against a defence
// that nearly always stands wide there are more runs, and against a close one more passes. A fast game is slowed down.
Value Rivals::answer(const Rules& rules, Style style, const Tendencies& other)
{
    Value usual = plans(rules, style)[0];
    // A pace of 0.7 gives 0.3, while one of 0.5 or less gives 0.5.
    usual.at("data").set("rythme", std::min(0.5, 1 - other.pace()));
    Value answer = Value::list();
    for (int down = 1; down <= Tendencies::DOWNS; ++down)
        for (std::size_t distance = 0; distance < std::size(Tendencies::TO_GO); ++distance) {
            // There is one plan for each pair of down and distance, and both are written into its
            // data below.
            const auto& [passing, wide] = other.habit(down, distance);
            std::vector<const char*> defences { "D1", "D2", "D3" };
            // The sign chooses the defence and the size its number: 0.4 adds eight times "D2" to
            // the usual three, -0.25 adds five times "D3", and 0 adds nothing.
            defences.insert(
                defences.end(), std::size_t(nearest(MOST_ANSWERS * std::abs(passing))), passing > 0 ? "D2" : "D3");
            Value plan = usual;
            plan.set("defences", playsOf(rules, defences));
            // A habit of exactly 0.5 isn't clear enough and leaves the attacks of the style as
            // they are.
            if (std::abs(wide) > CLEAR_HABIT)
                plan.at("attacks").push(playsOf(rules, { wide > 0 ? "A3" : "A2" })[0]);
            plan.at("data").set("phase", down);
            plan.at("data").set("objectiveDistance", Tendencies::TO_GO[distance]);
            answer.push(plan);
        }
    return answer;
}

std::vector<int> Rivals::ofLevel(int level) const
{
    auto& store = _office.store();
    std::vector<int> clubs;
    // Once stored, the list is used as it is, even if it is empty. Hence whatever changes the
    // level of an unplayed club has to update the lists too, as move() does.
    if (const Value known = store.load(LEVELS, std::to_string(level)); known.isList()) {
        for (const Value& id : known.items())
            clubs.push_back(whole(id));
        return clubs;
    }
    for (int id = 1; id <= OTHER_CLUBS; ++id)
        if (levelOf(id) == level && _office.levelOf(id) == level)
            clubs.push_back(id);
    saveLevel(level, clubs);
    return clubs;
}

void Rivals::saveLevel(int level, const std::vector<int>& clubs) const
{
    _office.store().save(LEVELS, std::to_string(level), std::vector<Value>(clubs.begin(), clubs.end()));
}

void Rivals::move(int teamId, int level) const
{
    const int former = _office.levelOf(teamId);
    // Both lists are read before the office changes the level. A list that is first built
    // afterwards could already contain the club, which would then be added twice.
    auto left = ofLevel(former), joined = ofLevel(level);
    std::erase(left, teamId);
    joined.push_back(teamId);
    _office.promote(teamId, level);
    saveLevel(former, left);
    saveLevel(level, joined);
}

void Rivals::promote(int teamId, int level, int other) const
{
    // Must be read before the first move, as `other` takes over this level. If a club rises from 7
    // to 6, `other` goes from 6 to 7.
    const int former = _office.levelOf(teamId);
    move(teamId, level);
    if (_office.levelOf(other) == level)
        move(other, former);
}

std::vector<int> Rivals::find(int level, std::size_t count, const std::vector<int>& excluded, int seed) const
{
    // Holds the names of the excluded clubs, and later those of the found ones, so that one set
    // prevents both kinds of repetition.
    std::set<std::string> names;
    for (const int id : excluded)
        names.emplace(_office.describeBriefly(id)["name"].text());
    std::vector<int> found;
    // Seeds are often consecutive numbers, which alone would give nearly the same order.
    const auto mixed = std::mt19937(unsigned(seed))();
    // Starting from level 5, the order is 5, 5, 4, 6, 3, 7 and so on. The second visit to the
    // starting level adds nothing, since its names are already in the set.
    for (int distance = 0; distance < OTHERS_LEVELS; ++distance)
        for (const int near : { level - distance, level + distance }) {
            if (near < 1 || near > OTHERS_LEVELS)
                continue;
            auto clubs = ofLevel(near);
            std::ranges::shuffle(clubs, std::minstd_rand(mixed));
            for (const int id : clubs) {
                if (found.size() == count)
                    return found;
                if (names.insert(clubName(id)).second)
                    found.push_back(id);
            }
        }
    // Reached when the levels run out, so the result can be shorter than `count`.
    return found;
}

}
