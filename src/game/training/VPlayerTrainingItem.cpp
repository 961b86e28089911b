/*
 * Shows a player's energy and, in the second column, either his whole training points or a bar
 * with the progress towards the first. Both follow pointsOf(): from 1 on the text appears, below
 * that the bar, so they never share the column.
 */
#include "game/training/VPlayerTrainingItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/IconLabel.h"

namespace game {

constexpr double WIDTH = 100;

// NaN would fail both comparisons with 1 and leave the column without text or bar, so it counts as
// 0.
static double pointsOf(const Player& player) { return std::isnan(player.training) ? 0 : player.training; }

static std::string pointsText(const Player& player)
{
    // 2.7 points give "+2"; 0.7 gives no text and leaves the column to the bar.
    return pointsOf(player) >= 1 ? "+" + toText(std::floor(player.training)) : "";
}

constexpr Column<Player> VPlayerTrainingItem::COLUMNS[] { { "", WIDTH, energyText, "icon_energy", energyIcon },
    { "", WIDTH, pointsText, "icon_training" } };

void VPlayerTrainingItem::construct()
{
    VPlayerSelectItem::construct();
    _progress = put(G::theme().createProgressBarTraining());
    _progress->setW(WIDTH - half(G::theme().texture("icon_training")->width()));
    _progress->setY(half(h() - _progress->height()));
    addColumns(COLUMNS);
}

void VPlayerTrainingItem::show(const Ref<Player>& shown)
{
    VPlayerSelectItem::show(shown);
    showColumns(COLUMNS, shown);
    _progress->setVisible(pointsOf(*shown) < 1);
    _progress->setProgress(pointsOf(*shown));
}

void VPlayerTrainingItem::setW(double w)
{
    VPlayerSelectItem::setW(w);
    _progress->setX(columnX(1));
}

}
