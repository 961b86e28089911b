#include "edition/VUSPlayerStatisticItem.h"

#include "edition/USStatisticPlayer.h"

namespace edition {

static const USStatisticPlayer& us(const StatisticPlayer& player)
{
    return static_cast<const USStatisticPlayer&>(player);
}

const VPlayerStatisticItem::Columns& VUSPlayerStatisticItem::columns() const
{
    static constexpr Columns COLUMNS {
        { "match.statistics.touchdowns", 100,
            [](const StatisticPlayer& player) { return number(us(player).touchdowns); } },
        { "match.statistics.yards", 100,
            [](const StatisticPlayer& player) { return number(us(player).yards) + "yd"; } },
        { "match.statistics.carries", 100, [](const StatisticPlayer& player) { return number(us(player).carries); } },
        { "match.statistics.distance", 90,
            [](const StatisticPlayer& player) { return number(player.distance) + "yd"; } },
    };
    return COLUMNS;
}

}
