#include "edition/VUSPlayerStatisticItem.h"

#include "core/Lang.h"
#include "edition/USStatisticPlayer.h"
#include "game/G.h"

namespace edition {

static const USStatisticPlayer& us(const StatisticPlayer& player)
{
    return static_cast<const USStatisticPlayer&>(player);
}

static std::string number(double value) { return G::lang().number(std::floor(value)); }

std::span<const VPlayerStatisticItem::Column> VUSPlayerStatisticItem::columns() const
{
    static constexpr Column COLUMNS[] {
        { "touchdowns", 100, [](const StatisticPlayer& player) { return number(us(player).touchdowns); } },
        { "yards", 100, [](const StatisticPlayer& player) { return number(us(player).yards) + "yd"; } },
        { "carries", 100, [](const StatisticPlayer& player) { return number(us(player).carries); } },
        { "distance", 90, [](const StatisticPlayer& player) { return number(player.distance) + "yd"; } },
    };
    return COLUMNS;
}

}
