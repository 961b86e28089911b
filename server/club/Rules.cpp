/*
 * Computes prices, durations, yields and limits from the tables of the game. Most methods for
 * buildings look up the kind by its type, then put the level into a formula whose numbers stand in
 * the table under a common prefix, such as "cost" or "value". The others read the formations,
 * skills and league tables. Nothing here changes the tables.
 */
#include "server/club/Rules.h"

#include "runtime/Numbers.h"

#include <algorithm>

namespace server {

// With a Pow of 1.5, a Rate of 100 and a Base of 50, level 4 gives 8 * 100 + 50 = 850.
static double grown(const Value& kind, const std::string& what, int level)
{
    return std::pow(level, kind[what + "Pow"].number(1)) * kind[what + "Rate"].number(0)
        + kind[what + "Base"].number(0);
}

// Level 1 gives the Base itself. The result is an index for step().
static int stepOf(const Value& kind, const std::string& what, int level)
{
    return toInt((level - 1) * kind[what + "Rate"].number(0) + kind[what + "Base"].number(0));
}

const Value& Rules::building(std::string_view type) const
{
    // Static, because the method returns a reference, which must outlive the call.
    static const Value NONE {};
    const auto kinds = _tables["buildingTypes"].items();
    const auto kind = std::ranges::find(kinds, type, [](const Value& each) { return each["type"].text(); });
    return kind == kinds.end() ? NONE : *kind;
}

double Rules::step(int index) const
{
    const Value& steps = _tables["buildingCosts"];
    const int count = int(steps.size());
    if (index < count)
        return steps[index].number(0);
    // Past the end, each index adds half of buildingMaxCost to the last step: after 500, a maximum
    // of 200 gives 600, then 700. The table mustn't be empty.
    return (index - count + 1) / 2.0 * _tables["buildingMaxCost"].number(0) + steps[count - 1].number(0);
}

// Prices are cut to two digits.
double Rules::cost(std::string_view type, int level) const
{
    // The rank rises with every second index: 1, 1, 2, 2, 3.
    const int index = stepOf(building(type), "cost", level), rank = (index + 2) / 2;
    const double price = 2.0 * rank * rank * std::trunc(step(index));
    // Also keeps a price of 0 away from the logarithm.
    if (price <= 100)
        return price;
    // An index of 4 with a step of 7.5 costs 2 * 3 * 3 * 7 = 126. The unit is then 10, and the
    // price 120.
    const double unit = std::pow(10, std::floor(std::log10(price)) - 1);
    return std::floor(price / unit) * unit;
}

double Rules::time(std::string_view type, int level) const
{
    // Steps count as minutes here, and the result is in milliseconds.
    return std::trunc(60000 * step(stepOf(building(type), "time", level)) / data("buildingSpeed"));
}

double Rules::value(std::string_view type, int level) const
{
    if (level < 1)
        return 0;
    // The first levels of a bank have their own table; later ones follow the formula.
    const Value& banks = _tables["banks"];
    if (type == "bank" && level <= int(banks.size()))
        return banks[level - 1].number(0);
    return grown(building(type), "value", level);
}

double Rules::production(std::string_view type, int level) const
{
    // Without the check, level 0 would still produce the Base.
    return level < 1 ? 0 : grown(building(type), "production", level) * data("buildingSpeed");
}

int Rules::allowed(std::string_view type, int stadiumLevel) const
{
    // The list has one stadium level for each building: with 1, 3, 6, a stadium of level 4 allows
    // two.
    const auto levels = building(type)["max"].items();
    return int(std::ranges::count_if(levels, [&](const Value& level) { return level.number() <= stadiumLevel; }));
}

// The list must ascend, as the first higher level is returned. 0 means that no further building
// will come.
int Rules::nextStadiumLevel(std::string_view type, int stadiumLevel) const
{
    for (const Value& level : building(type)["max"].items())
        if (level.number() > stadiumLevel)
            return toInt(level.number());
    return 0;
}

bool Rules::fits(std::string_view type, int position) const
{
    const auto names
        = [&](const Value& kind) { return std::ranges::count(kind["positions"].items(), Value(position)); };
    const Value& kind = building(type);
    // A kind without positions of its own may stand wherever no other kind has reserved the place.
    return kind["positions"].size() ? names(kind) : std::ranges::none_of(_tables["buildingTypes"].items(), names);
}

int Rules::price(const std::string& what, double amount) const
{
    // The amount mustn't be negative, since a broken power of it would be NaN.
    return toInt(std::pow(amount * data(what + "SellingRate"), data(what + "SellingPow")) + data(what + "SellingBase"));
}

std::vector<std::string> Rules::posts() const
{
    std::vector<std::string> posts;
    for (const auto& [type, places] : _tables["usStrategies"].entries())
        for (const Value& place : places.items())
            if (const std::string post(place["post"].text()); !std::ranges::count(posts, post))
                posts.push_back(post);
    return posts;
}

double Rules::caracMax(int leagueLevel) const { return grown(_tables, "caracMax", leagueLevel); }

std::vector<std::string> Rules::trainableCaracs() const
{
    std::vector<std::string> caracs;
    for (const auto& [group, names] : _tables["trainableCaracs"].entries())
        for (const Value& name : names.items())
            caracs.emplace_back(name.text());
    return caracs;
}

int Rules::nextLevel(int leagueLevel, int place) const
{
    const int top = int(_tables["leagueRewards"].size());
    // With 30 levels and a difference of 5, level 24 can still rise by three, but 25 can't and is
    // judged by the next rule.
    const bool canTriple = leagueLevel < top - data("leagueTripleUpDiff");
    const int rise = place <= data("leagueTripleUp") && canTriple ? 3
        : place <= data("leagueDoubleUp")                         ? 2
        : place <= data("leagueUp")                               ? 1
                                                                  : 0;
    return std::min(leagueLevel + rise, top);
}

}
