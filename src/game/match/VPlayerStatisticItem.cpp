#include "game/match/VPlayerStatisticItem.h"

#include "core/Lang.h"
#include "game/G.h"

namespace game {

std::string VPlayerStatisticItem::number(double value) { return G::lang().number(std::floor(value)); }

const VPlayerStatisticItem::Columns& VPlayerStatisticItem::columns() const
{
    static constexpr Columns COLUMNS {
        { "match.statistics.passes", 100,
            [](const StatisticPlayer& player) {
                return number(player.passSuccess) + "/" + number(player.passSuccess + player.passFailed);
            } },
        { "match.statistics.shots", 100,
            [](const StatisticPlayer& player) {
                return number(player.goals) + "/" + number(player.shotsOnTarget) + "/" + number(player.shots);
            } },
        { "match.statistics.fouls", 80, [](const StatisticPlayer& player) { return number(player.fouls); } },
        { "match.statistics.distance", 90,
            [](const StatisticPlayer& player) { return number(player.distance) + "m"; } },
    };
    return COLUMNS;
}

void VPlayerStatisticItem::construct()
{
    VPlayerItem::construct();
    addColumns(columns());
}

void VPlayerStatisticItem::show(const Ref<StatisticPlayer>& shown)
{
    setPlayer(shown ? shown->player : nullptr);
    showColumns(columns(), shown);
}

}
