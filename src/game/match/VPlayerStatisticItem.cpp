#include "game/match/VPlayerStatisticItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/match/StatisticPlayer.h"
#include "game/player/Player.h"

namespace game {

static std::string number(double value) { return G::lang().number(std::floor(value)); }

VPlayerStatisticItem::VPlayerStatisticItem()
{
    columnWidth = 100;
    columnNumber = 4;
}

std::span<const VPlayerStatisticItem::Column> VPlayerStatisticItem::columns() const
{
    static constexpr Column COLUMNS[] {
        { "passes", 100,
            [](const StatisticPlayer& player) {
                return number(player.passSuccess) + "/" + number(player.passSuccess + player.passFailed);
            } },
        { "shots", 100,
            [](const StatisticPlayer& player) {
                return number(player.goals) + "/" + number(player.shotsOnTarget) + "/" + number(player.shots);
            } },
        { "fouls", 80, [](const StatisticPlayer& player) { return number(player.fouls); } },
        { "distance", 90, [](const StatisticPlayer& player) { return number(player.distance) + "m"; } },
    };
    return COLUMNS;
}

void VPlayerStatisticItem::construct()
{
    VPlayerItem::construct();
    for (const auto& column : columns())
        _figures.emplace_back(addText(HorizontalAlign::Right))->setWidth(column.width);
}

void VPlayerStatisticItem::setData(Ref<Object> item)
{
    statisticPlayer = dynamic_cast<StatisticPlayer*>(item.get());
    VPlayerItem::setData(statisticPlayer ? statisticPlayer->player : nullptr);
    for (std::size_t n = 0; n < _figures.size(); ++n) {
        const auto& column = columns()[n];
        _figures[n]->setText(statisticPlayer ? column.text(*statisticPlayer)
                                             : G::lang().t(std::string("match.statistics.") + column.title));
    }
}

void VPlayerStatisticItem::setW(double w)
{
    VPlayerItem::setW(w);
    for (std::size_t n = 0; n < _figures.size(); ++n)
        _figures[n]->setX(columnX(unsigned(n)));
}

}
