/*
 * Maps the server's data to the fields of a league, and derives from them the days left and the
 * levels that a place rises.
 */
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
// Rounds to whole days and adds one: 2.4 days left give 3, and 2.6 give 4. Long after the end, the
// result is 0 or negative.
int League::remainingDays() const { return toInt(nearest(remainingTime() / C::DAY)) + 1; }

bool League::canRise(int levels) const
{
    // Computed as double, because an unsigned difference would wrap around if level exceeded
    // maxLevel.
    const double better = double(maxLevel) - level; // number of better leagues
    return better >= levels && (levels < 3 || better > C::LEAGUE_DOUBLE_SKIP_DIFF());
}

int League::riseOf(int place) const
{
    const unsigned last[] { C::LEAGUE_PROMOTED(), C::LEAGUE_SKIP(), C::LEAGUE_DOUBLE_SKIP() };
    // Tries the biggest rise first and ends at 0 if none fits. If the last places were 8, 3 and 1,
    // place 2 would miss three levels but get two, provided that canRise(2) holds.
    int levels = 3;
    while (levels && (place > int(last[levels - 1]) || !canRise(levels)))
        --levels;
    return levels;
}

}
