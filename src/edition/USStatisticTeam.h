#pragma once

#include "edition/USStatisticPlayer.h"
#include "game/match/StatisticTeam.h"

namespace edition {

class USStatisticTeam : public StatisticTeam {
public:
    unsigned plays = 0;
    double yards = 0;
    unsigned firstDowns = 0;
    unsigned turnovers = 0; // balls that the team lost

    unsigned touchdowns() const { return sum(&USStatisticPlayer::touchdowns); }
    unsigned safeties() const { return sum(&USStatisticPlayer::safeties); }
    unsigned conversions() const { return sum(&USStatisticPlayer::conversions); }
    unsigned fieldgoals() const { return sum(&USStatisticPlayer::fieldgoals); }
    unsigned fumbles() const { return sum(&USStatisticPlayer::fumbles); }
    unsigned blitzes() const { return sum(&USStatisticPlayer::blitzes); }

protected:
    Ref<StatisticPlayer> createPlayer() const override { return make<USStatisticPlayer>(); }
};

}
