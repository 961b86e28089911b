#pragma once

#include "edition/USStatisticTeam.h"
#include "game/match/StatisticMatch.h"

namespace edition {

// A match statistic whose sides are USStatisticTeams.
class USStatisticMatch : public StatisticMatch {
public:
    USStatisticMatch()
        : StatisticMatch(make<USStatisticTeam>(), make<USStatisticTeam>())
    {
    }
};

}
