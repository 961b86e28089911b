#pragma once

#include "game/view/VRanking.h"

namespace game {

// A place of a league, in the colour of how far it rises.
class VLeagueRanking : public VRanking {
public:
    // Whether the best places of this league rise by two levels, and by three.
    bool firstGreen = true;
    bool firstOrange = true;

    void setRank(int rank);
};

}
