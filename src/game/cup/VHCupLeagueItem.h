#pragma once

#include "game/league/League.h"
#include "game/league/VLeagueTeamItem.h"

namespace game {

// A row with the table of a group.
class VHCupLeagueItem : public RowOf<League>, public LeagueHolder {
public:
    Fn<void(const Ref<Team>&)> teamFn;

    void setW(double w) override;
    void setH(double h) override;
    const League* shownLeague() const override { return _league.get(); } // read by the table's rows

protected:
    void construct() override;
    void show(const Ref<League>& league) override;

private:
    Ref<League> _league;
    Ref<ListOf<LeagueTeam>> _rows;
};

}
