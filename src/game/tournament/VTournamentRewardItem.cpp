#include "game/tournament/VTournamentRewardItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/tournament/TournamentRound.h"
#include "game/view/Boxed.h"

namespace game {

VTournamentRewardItem::VTournamentRewardItem()
{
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

void VTournamentRewardItem::setData(Ref<Object> item)
{
    VItem::setData(item);
    const auto* const round = Boxed<TournamentRound>::in(item);
    if (!round)
        return;
    _name->setText(round->name());
    _reward->setText(G::lang().number(round->reward()));
    _reward->iconImage()->setTexture(G::theme().texture("icon_" + round->rewardType()));
}

void VTournamentRewardItem::setW(double w)
{
    VItem::setW(w);
    _reward->setX(columnX(0));
    _name->setWidth(columnX(0) - spacing - padding);
}

}
