#include "game/market/Gear.h"

#include "core/Fields.h"

namespace game {

Gear::Gear(std::string type_, int level_)
    : type(std::move(type_))
    , level(level_)
{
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
    const Value& improved = typeData["levels"][level];
    return improved.size() ? improved.entries().front().key : "";
}

double Gear::bonus() const { return typeData["levels"][level][carac()].toNumber(); }

std::string Gear::toString() const
{
    return "[Gear #" + std::to_string(gearId) + " type=" + type + " level=" + std::to_string(level) + "]";
}

}
