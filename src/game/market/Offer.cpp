/*
 * Maps the server's data to an offer, and derives from its fields and the clock how it stands for
 * the manager's club.
 */
#include "game/market/Offer.h"

#include "core/Fields.h"
#include "core/TimeUtils.h"
#include "game/team/Team.h"

namespace game {

const Fields& Offer::fields() const
{
    // A missing `valueMax` is reset, which ends the club's lead, whereas a missing `endTime` keeps
    // its last value.
    static const Fields fields {
        { "value", &Offer::value, RESET_IF_MISSING },
        { "valueMax", &Offer::valueMax, RESET_IF_MISSING },
        { "endTime", &Offer::endTime },
        { "team", &Offer::team, RESET_IF_MISSING },
        { "followed", &Offer::followed, RESET_IF_MISSING },
    };
    return fields;
}

double Offer::relativeTime() const { return endTime - TimeUtils::now(); }

std::string Offer::state() const
{
    const bool leads = isSet(valueMax);
    if (!finished())
        return leads ? "winning" : followed ? "losing" : "";
    // A leading bid stays "pending" after the end until `won` is set.
    if (leads)
        return won ? "won" : "pending";
    return followed && !own ? "lost" : "finished";
}

std::string Offer::shade() const { return isSet(valueMax) ? "green" : own ? "blue" : followed ? "red" : "black"; }

}
