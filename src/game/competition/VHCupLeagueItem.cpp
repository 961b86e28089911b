/*
 * Shows one league as a list of its teams inside a larger list, and passes the team of a clicked
 * row to teamFn.
 */
#include "game/competition/VHCupLeagueItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/competition/League.h"

namespace game {

void VHCupLeagueItem::construct()
{
    InfiniteContainerItem::construct();
    _rows = G::theme().createInfiniteList<VLeagueTeamItem>();
    _rows->signalClick.listen(life(), [this] {
        // The cast yields null for the first row, which has no team, so clicking it does nothing.
        if (const auto row = dynamic_cast<LeagueTeam*>(_rows->selectedItem().get()); row && teamFn)
            teamFn(row->team);
    });
    addChild(_rows);
}

void VHCupLeagueItem::setData(Ref<Object> item)
{
    _league = dynamic_cast<League*>(item.get());
    // A null row always leads, even when the item is no league.
    InfiniteContainer::Items rows { nullptr };
    if (_league)
        rows.insert(rows.end(), _league->teams.begin(), _league->teams.end());
    _rows->setItems(std::move(rows));
}

void VHCupLeagueItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _rows->setW(w);
}

void VHCupLeagueItem::setH(double h)
{
    InfiniteContainerItem::setH(h);
    _rows->setH(h);
}

}
