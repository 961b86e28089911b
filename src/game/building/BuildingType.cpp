/*
 * Turns a building type's configured coefficients into the figures for a level, and decides how
 * many such buildings a club may have and where they may stand. Time and cost turn the level into
 * an index of the shared cost table, which stepAt() extends past its end. Slot rules rest on a
 * static list that the types fill together, so registration must come before the availability
 * check.
 */
#include "game/building/BuildingType.h"

#include "core/Fields.h"
#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"

#include <algorithm>

namespace game {

static constexpr ConfigValue BANKS { "banks" };

const Fields& BuildingType::fields() const
{
    static const Fields fields {
        { "type", &BuildingType::type },
        { "positions", &BuildingType::positions },
        { "max", &BuildingType::max },
        { "levelMax", &BuildingType::levelMax },
        { "number", &BuildingType::number },
        { "costBase", &BuildingType::costBase },
        { "costRate", &BuildingType::costRate },
        { "timeBase", &BuildingType::timeBase },
        { "timeRate", &BuildingType::timeRate },
        { "valueBase", &BuildingType::valueBase },
        { "valueRate", &BuildingType::valueRate },
        { "valuePow", &BuildingType::valuePow },
        { "productionBase", &BuildingType::productionBase },
        { "productionRate", &BuildingType::productionRate },
        { "productionPow", &BuildingType::productionPow },
    };
    return fields;
}

std::string BuildingType::name() const { return G::lang().t("building.type." + type + ".name"); }
std::string BuildingType::description() const
{
    return G::lang().t("building.type." + type + ".description", { { "salaryLevel", C::salaryLevel() } });
}

int BuildingType::maxInstances(int stadiumLevel) const
{
    // The index of the first entry above the stadium level equals the number of entries reached.
    // With max 1, 1, 5, level 4 gives 2; level 5 gives 3, the whole list.
    return int(std::ranges::find_if(max, [=](int level) { return level > stadiumLevel; }) - max.begin());
}

int BuildingType::nextStadiumLevel(int stadiumLevel) const
{
    const int allowed = maxInstances(stadiumLevel);
    return allowed < int(max.size()) ? max[std::size_t(allowed)] : 0;
}

// Returns an entry of the cost table, in minutes. Beyond the table, each step adds the same.
static double stepAt(int index)
{
    const Value& steps = C::BUILDING_COSTS();
    const int count = int(steps.size());
    if (index < count)
        return steps[index].toNumber();
    // With 10 entries, index 11 adds 2 / 2.0, thus one whole maximum, to the last entry.
    return (index - count + 1) / 2.0 * C::BUILDING_COST_MAX() + steps[count - 1].toNumber();
}

int BuildingType::time(int level) const
{
    return toInt(C::MINUTE * stepAt(toInt((level - 1) * timeRate + timeBase)) / C::BUILDING_SPEED());
}

int BuildingType::cost(int level) const
{
    const int index = toInt((level - 1) * costRate + costBase), rank = (index + 2) / 2;
    // Index 4 gives rank 3. With a step of 7.9, the price is 2 * 9 * 7 = 126, which is rounded
    // below with unit 10 to 120.
    const double price = 2.0 * rank * rank * std::trunc(stepAt(index));
    // Small prices stay exact, which also keeps 0 away from the logarithm.
    if (price <= 100)
        return toInt(price);
    // Rounds down to two digits and zeros.
    const double unit = std::pow(10, std::floor(std::log10(price)) - 1);
    return toInt(std::floor(price / unit) * unit);
}

double BuildingType::value(int level) const
{
    const Value& banks = BANKS();
    // Bank levels outside the table fall through to the formula.
    if (type == "bank" && level > 0 && level <= int(banks.size()))
        return banks[level - 1].toNumber();
    return std::pow(level, valuePow) * valueRate + valueBase;
}

double BuildingType::production(int level) const
{
    return (std::pow(level, productionPow) * productionRate + productionBase) * C::BUILDING_SPEED();
}

void BuildingType::registerReservedPositions() const
{
    for (const int position : positions)
        if (!std::ranges::count(reservedPositions, position))
            reservedPositions.push_back(position);
}

bool BuildingType::isAvailablePosition(int position) const
{
    if (!positions.empty())
        return std::ranges::count(positions, position);
    return !std::ranges::count(reservedPositions, position);
}

}
