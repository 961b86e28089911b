#include "game/market/Gear.h"

#include "core/Fields.h"
#include "core/TimeUtils.h"
#include "game/market/Bidding.h"
#include "game/team/Team.h"

namespace game {

Gear::Gear(std::string type_, int level_)
    : type(std::move(type_))
    , level(level_)
{
}

const Fields& Gear::fields() const
{
    static const Fields fields {
        { "gearId", &Gear::gearId },
        { "type", &Gear::type },
        { "level", &Gear::level },
        { "value", &Gear::value },
        { "valueMax", &Gear::valueMax },
        { "endTime", &Gear::endTime },
        { "team", &Gear::team },
        { "followed", &Gear::followed },
        { "price", &Gear::price },
        { "priceType", &Gear::priceType },
    };
    return fields;
}

std::string Gear::carac() const
{
    const Value& improved = typeData["levels"][level];
    return improved.size() ? improved.entries().front().key : "";
}

double Gear::bonus() const { return typeData["levels"][level][carac()].toNumber(); }
double Gear::relativeTime() const { return endTime - TimeUtils::now(); }
std::string Gear::state() const { return biddingState({ finished(), isSet(valueMax), won, followed }); }

void Gear::reset()
{
    value = valueMax = endTime = NAN;
    team = nullptr;
    followed = false;
}

std::string Gear::toString() const
{
    return "[Gear #" + std::to_string(gearId) + " type=" + type + " level=" + std::to_string(level) + "]";
}

}
