#pragma once

#include "game/view/VRanking.h"

namespace game {

// The number of a place in a league. The colour shows by how many levels the club rises.
class VLeagueRanking : public VRanking {
public:
    // Whether the best places of this league rise by two levels, and by three.
    bool firstGreen = true;
    bool firstOrange = true;

    void setRank(int rank);
};

}
