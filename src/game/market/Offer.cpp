#include "game/market/Offer.h"

#include "core/Fields.h"
#include "core/TimeUtils.h"
#include "game/team/Team.h"

namespace game {

const Fields& Offer::fields() const
{
    static const Fields fields {
        { "value", &Offer::value, WHILE_TOLD },
        { "valueMax", &Offer::valueMax, WHILE_TOLD },
        { "endTime", &Offer::endTime },
        { "team", &Offer::team, WHILE_TOLD },
        { "followed", &Offer::followed, WHILE_TOLD },
    };
    return fields;
}

double Offer::relativeTime() const { return endTime - TimeUtils::now(); }

std::string Offer::state() const
{
    const bool leads = isSet(valueMax);
    if (!finished())
        return leads ? "winning" : followed ? "losing" : "";
    if (leads)
        return won ? "won" : "pending";
    return followed && !own ? "lost" : "finished";
}

std::string Offer::shade() const { return isSet(valueMax) ? "green" : own ? "blue" : followed ? "red" : "black"; }

}
