#pragma once

#include "game/competition/VLeagueRanking.h"
#include "game/team/VTeamItem.h"

namespace game {

// What shows the table of a league tells its rows which one.
class LeagueHolder {
public:
    virtual ~LeagueHolder() = default;
    virtual const League* shownLeague() const = 0;
};

// A club in the table of its league.
class VLeagueTeamItem : public VTeamItem {
public:
    VLeagueTeamItem();

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void update() override;

protected:
    void construct() override;

private:
    const League* league() const;

    Ref<LeagueTeam> _row;
    VLeagueRanking* _rank = nullptr;
    std::array<Text*, 6> _columns {};
};

}
