#include "game/league/VLeagueRewards.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/league/League.h"
#include "runtime/Text.h"

namespace game {

void VLeagueRewards::init()
{
    VPage::init();
    title->setText(G::lang().t("league.rewards.title"));
    _prizes = &add<VLeaguePrizes>();
}

void VLeagueRewards::setup(const Data& data)
{
    data.league.applyTo(_league);
    data.rewards.applyTo(_places);
    _prizes->setVisible(bool(_league));
    if (_league)
        _prizes->setup(*_league, _places);
}

void VLeagueRewards::layOut(Room inner) { fill(*_prizes, inner); }

}
