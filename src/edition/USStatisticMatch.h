#pragma once

#include "edition/USStatisticTeam.h"
#include "game/match/StatisticMatch.h"

namespace edition {

// Its sides are of the class USStatisticTeam.
class USStatisticMatch : public StatisticMatch {
public:
    USStatisticMatch()
        : StatisticMatch(make<USStatisticTeam>(), make<USStatisticTeam>())
    {
    }
};

}
