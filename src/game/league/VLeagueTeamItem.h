#pragma once

#include "game/league/VLeagueRanking.h"
#include "game/team/VTeamItem.h"

namespace game {

// What shows the table of a league tells its rows which one.
class LeagueHolder {
public:
    virtual ~LeagueHolder() = default;
    virtual const League* shownLeague() const = 0;
};

// A club in the table of its league.
class VLeagueTeamItem : public RowOf<LeagueTeam, VTeamItem> {
public:
    void update() override { show(_row); }

protected:
    void construct() override;
    void show(const Ref<LeagueTeam>& row) override;

private:
    Ref<LeagueTeam> _row;
    VLeagueRanking* _rank = nullptr;
};

}
