#pragma once

#include "game/league/VLeagueRanking.h"
#include "game/team/VTeamItem.h"

namespace game {

// Implemented by pages with the table of a league, whose rows ask for the league.
class LeagueHolder {
public:
    virtual ~LeagueHolder() = default;
    virtual const League* shownLeague() const = 0;
};

// A row with a club in the table of a league.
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
