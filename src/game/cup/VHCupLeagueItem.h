#pragma once

#include "game/league/VLeagueTeamItem.h"

namespace game {

// The table of a group.
class VHCupLeagueItem : public InfiniteContainerItem, public LeagueHolder {
public:
    Fn<void(const Ref<Team>&)> teamFn;

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;
    const League* shownLeague() const override { return _league.get(); }

protected:
    void construct() override;

private:
    Ref<League> _league;
    Ref<ListOf<LeagueTeam>> _rows;
};

}
