/*
 * Gives the prizes a page of their own: init() creates them once, setup() fills or hides them, and
 * layOut() gives them the whole inner room.
 */
#include "game/league/VLeagueRewards.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/league/League.h"
#include "runtime/Text.h"

namespace game {

void VLeagueRewards::init()
{
    VPage::init();
    title->setVisible(true);
    title->setText(G::lang().t("league.rewards.title"));
    _prizes = &add<VLeaguePrizes>();
}

void VLeagueRewards::setup(const Data& data)
{
    const auto league = data.league.value();
    // Without a league the prizes are only hidden.
    _prizes->setVisible(bool(league));
    if (league)
        _prizes->setup(*league, data.rewards.value());
}

void VLeagueRewards::layOut(Room inner) { fill(*_prizes, inner); }

}
