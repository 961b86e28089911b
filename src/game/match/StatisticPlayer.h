#pragma once

#include "game/Forward.h"
#include "runtime/Object.h"

namespace game {

// Statistics of a player in one match.
class StatisticPlayer : public Object {
public:
    Ref<Player> player;
    unsigned fouls = 0;
    unsigned shots = 0;
    unsigned shotsOnTarget = 0;
    unsigned goals = 0;
    unsigned passSuccess = 0;
    unsigned passFailed = 0;
    double distance = 0; // in field units
};

}
