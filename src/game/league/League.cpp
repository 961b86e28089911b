#include "game/league/League.h"

#include "core/Fields.h"
#include "core/TimeUtils.h"
#include "game/C.h"

namespace game {

const Fields& League::fields() const
{
    static const Fields fields {
        { "leagueId", &League::leagueId },
        { "day", &League::day },
        { "duration", &League::duration },
        { "level", &League::level },
        { "maxLevel", &League::maxLevel },
        { "endTime", &League::endTime },
        { "teams", &League::teams },
        { "matchs", &League::matchs },
    };
    return fields;
}

double League::remainingTime() const { return endTime - TimeUtils::now(); }
bool League::isNearTop() const { return int(level) >= int(maxLevel) - int(C::LEAGUE_DOUBLE_SKIP_DIFF()); }
int League::remainingDays() const { return toInt(nearest(remainingTime() / C::DAY)) + 1; }

}
