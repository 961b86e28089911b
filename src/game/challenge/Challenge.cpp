/*
 * Ties the names in the server's data to the members of a challenge and derives values from them.
 */
#include "game/challenge/Challenge.h"

#include "core/Fields.h"
#include "core/TimeUtils.h"
#include "game/team/Team.h"

namespace game {

const Fields& Challenge::fields() const
{
    static const Fields fields {
        { "team", &Challenge::team },
        { "changeTime", &Challenge::changeTime },
        { "position", &Challenge::position },
        { "money", &Challenge::money },
        { "spectators", &Challenge::spectators },
    };
    return fields;
}

int Challenge::teamId() const { return team ? team->teamId : 0; }
// Negative once the time has passed. While changeTime is NaN the result is NaN too, and
// changeable() stays false.
double Challenge::remainingChangeDelay() const { return changeTime - TimeUtils::now(); }

}
