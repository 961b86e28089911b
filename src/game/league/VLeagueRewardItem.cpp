#include "game/league/VLeagueRewardItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/view/Boxed.h"

namespace game {

void VLeagueRewardItem::construct()
{
    VItem::construct();
    _rank = &add<VLeagueRanking>();
    _rank->setX(padding);
    _rank->setY(half(h() - _rank->h()));
    _reward = addIconLabel("icon_money");
    _reward->setX(padding + _rank->w() + spacing);
}

void VLeagueRewardItem::setData(Ref<Object> item)
{
    VItem::setData(item);
    const auto* const data = Boxed<Data>::in(item);
    if (!data)
        return;
    _rank->firstGreen = !data->max;
    _rank->firstOrange = !data->max2;
    _rank->setRank(data->rank);
    _reward->setText(G::lang().number(data->reward));
}

void VLeagueRewardItem::setW(double w)
{
    VItem::setW(w);
    _reward->setW(w - padding - _reward->x());
}

}
