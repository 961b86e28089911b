#include "game/cup/VHCupLeagueItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/league/League.h"

namespace game {

void VHCupLeagueItem::construct()
{
    InfiniteContainerItem::construct();
    _rows = G::theme().createTableOf<VLeagueTeamItem>();
    _rows->select = [this](const Ref<LeagueTeam>& row) { teamFn(row->team); };
    addChild(_rows);
}

void VHCupLeagueItem::setData(Ref<Object> item)
{
    _league = dynamic_cast<League*>(item.get());
    _rows->show(_league ? _league->teams : std::vector<Ref<LeagueTeam>>());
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
