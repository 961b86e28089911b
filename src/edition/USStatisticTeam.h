#pragma once

#include "edition/USStatisticPlayer.h"
#include "game/match/StatisticTeam.h"

namespace edition {

class USStatisticTeam : public StatisticTeam {
public:
    // Counted while the team had the ball.
    unsigned plays = 0; // downs; kickoffs and other kicks without a down don't count
    double yards = 0; // gained, minus those lost
    unsigned firstDowns = 0;
    unsigned turnovers = 0; // how often the team lost the ball to the other side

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
