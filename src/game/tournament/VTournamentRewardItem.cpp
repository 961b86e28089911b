/*
 * Shows the name of a round and its reward in a single column at the right. Unlike the heading
 * above the matches, a row shows a reward of 0 as well.
 */
#include "game/tournament/VTournamentRewardItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/IconLabel.h"

namespace game {

VTournamentRewardItem::VTournamentRewardItem()
{
    // Set in the constructor because construct() already uses the width for the label.
    columnWidth = 150;
    columnNumber = 1;
}

void VTournamentRewardItem::construct()
{
    VItem::construct();
    _name = addText(HorizontalAlign::Left);
    _name->setX(padding);
    _reward = addIconLabel("icon_money");
    _reward->setW(columnWidth);
}

void VTournamentRewardItem::show(const Ref<Item>& item)
{
    VItem::setData(item);
    const auto& round = item->value;
    _name->setText(round.name());
    _reward->setText(G::lang().number(round.reward()));
    _reward->iconImage()->setTexture(G::theme().texture("icon_" + round.rewardType()));
}

void VTournamentRewardItem::setW(double w)
{
    VItem::setW(w);
    _reward->setX(columnX(0));
    // The name ends one spacing before the column.
    _name->setWidth(columnX(0) - spacing - padding);
}

}
