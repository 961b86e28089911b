/*
 * Reads gear from the server's data and looks up its effect in the configuration. The effect isn't
 * stored: carac() and bonus() derive it from `typeData` and `level` at each call.
 */
#include "game/market/Gear.h"

#include "core/ArrayUtils.h"
#include "core/Fields.h"
#include "runtime/Sort.h"

#include <sstream>

namespace game {

Gear::Gear(std::string type_, int level_)
    : type(std::move(type_))
    , level(level_)
{
}

Value Gear::parseGears(const Value& gears)
{
    std::vector<Value> list(gears.items().begin(), gears.items().end());
    if (gears.isList()) {
        ArrayUtils::removeNull(list);
        return list;
    }
    std::istringstream entries { std::string(gears.text()) };
    // An entry without an underscore is dropped. "shoes_1,gloves_0" gives gloves of level 0, then
    // shoes of level 1, since the sort below goes by type and keeps the order within a type.
    for (std::string entry; std::getline(entries, entry, ',');)
        if (const auto end = entry.find('_'); end != std::string::npos)
            list.push_back({ { "type", entry.substr(0, end) }, { "level", parseInt(entry.substr(end + 1)) } });
    sortStable(list, [](const Value& one, const Value& other) { return one["type"].text() < other["type"].text(); });
    return list;
}

const Fields& Gear::fields() const
{
    static const Fields fields { Offer::fields(),
        {
            { "gearId", &Gear::gearId },
            { "type", &Gear::type },
            { "level", &Gear::level },
            { "price", &Gear::price },
            { "priceType", &Gear::priceType },
        } };
    return fields;
}

std::string Gear::carac() const
{
    // The first key of the level's entry is the skill, and bonus() reads the value under that key.
    const Value& improved = typeData["levels"][level];
    return improved.size() ? improved.entries().front().key : "";
}

double Gear::bonus() const { return typeData["levels"][level][carac()].toNumber(); }

std::string Gear::toString() const
{
    return "[Gear #" + std::to_string(gearId) + " type=" + type + " level=" + std::to_string(level) + "]";
}

}
