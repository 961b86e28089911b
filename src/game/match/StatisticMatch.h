#pragma once

#include "game/match/StatisticEvent.h"
#include "game/match/StatisticTeam.h"

namespace game {

// Statistics of a match. Times are in milliseconds.
class StatisticMatch : public Object {
public:
    StatisticMatch(Ref<StatisticTeam> home, Ref<StatisticTeam> away)
        : dom(std::move(home))
        , ext(std::move(away))
    {
    }

    double duration = 0; // on the match clock
    std::vector<Ref<StatisticEvent>> timeline;
    Ref<StatisticTeam> dom;
    Ref<StatisticTeam> ext;

    StatisticTeam& side(bool home) const { return home ? *dom : *ext; }
};

}
