/*
 * Supplies the columns of a player's match statistics for this edition, each with a function that
 * turns the player into text. Three of them read fields of USStatisticPlayer; distance comes from
 * the base type.
 */
#include "edition/VUSPlayerStatisticItem.h"

#include "core/Lang.h"
#include "edition/USStatisticPlayer.h"
#include "game/G.h"

namespace edition {

// The cast is unchecked, so each player given to these columns must really be a USStatisticPlayer.
static const USStatisticPlayer& us(const StatisticPlayer& player)
{
    return static_cast<const USStatisticPlayer&>(player);
}

std::string VUSPlayerStatisticItem::yards(double value) { return number(value) + G::lang().t("lib.unit.yd"); }

const VPlayerStatisticItem::Columns& VUSPlayerStatisticItem::columns() const
{
    // Static storage keeps the returned reference valid after the call.
    static constexpr Columns COLUMNS {
        { "match.statistics.touchdowns", 100,
            [](const StatisticPlayer& player) { return number(us(player).touchdowns); } },
        { "match.statistics.yards", 100, [](const StatisticPlayer& player) { return yards(us(player).yards); } },
        { "match.statistics.carries", 100, [](const StatisticPlayer& player) { return number(us(player).carries); } },
        { "match.statistics.distance", 90, [](const StatisticPlayer& player) { return yards(player.distance); } },
    };
    return COLUMNS;
}

}
