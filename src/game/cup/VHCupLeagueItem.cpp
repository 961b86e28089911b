/*
 * Fills one row with a group's table, an inner list that takes the row's size and passes the team
 * of a tapped row to teamFn.
 */
#include "game/cup/VHCupLeagueItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/league/League.h"

namespace game {

void VHCupLeagueItem::construct()
{
    InfiniteContainerItem::construct();
    _rows = put(G::theme().createTableOf<VLeagueTeamItem>());
    _rows->select = [this](const Ref<LeagueTeam>& row) { teamFn(row->team); };
}

void VHCupLeagueItem::show(const Ref<League>& league)
{
    // Set before the table is filled, because its rows read the league through shownLeague().
    _league = league;
    _rows->show(league->teams);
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
