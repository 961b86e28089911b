#pragma once

#include "edition/Forward.h"
#include "game/match/StatisticPlayer.h"

namespace edition {

class USStatisticPlayer : public StatisticPlayer {
public:
    double yards = 0; // gained in his `carries`, as a whole number
    unsigned carries = 0; // plays of his own side at whose end he had the ball, and returns
    unsigned touchdowns = 0;
    unsigned safeties = 0;
    unsigned conversions = 0; // extra points by a kick
    unsigned twoPointsConversions = 0;
    unsigned fieldgoals = 0;
    unsigned fumbles = 0;
    unsigned blitzes = 0;
};

}
