/*
 * Fills a row of the prize list with the coloured place and its money.
 */
#include "game/league/VLeagueRewardItem.h"

#include "core/Lang.h"
#include "game/G.h"

namespace game {

void VLeagueRewardItem::construct()
{
    VItem::construct();
    _rank = &add<VLeagueRanking>();
    _rank->setPosition(padding, half(h() - _rank->h()));
    _reward = addIconLabel("icon_money");
    _reward->setX(padding + _rank->w() + spacing);
}

void VLeagueRewardItem::show(const Ref<Item>& item)
{
    VItem::setData(item);
    const auto& place = item->value;
    // LeagueReward holds limits, the number holds permissions, so each flag is negated: with `max`
    // set, no place turns green.
    _rank->firstBlue = !place.isBest;
    _rank->firstGreen = !place.max;
    _rank->firstOrange = !place.max2;
    _rank->setRank(place.rank);
    _reward->setText(G::lang().number(place.reward));
}

void VLeagueRewardItem::setW(double w)
{
    VItem::setW(w);
    // The label gets what is left between its own start and the right padding.
    _reward->setW(w - padding - _reward->x());
}

}
