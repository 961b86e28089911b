#pragma once

#include "game/view/VRanking.h"

namespace game {

// The number of a place in a league. The colour shows by how many levels the club rises.
class VLeagueRanking : public VRanking {
public:
    // Set these before setRank(), which reads them.
    bool firstBlue = true; // whether the best places of this league can rise at all
    bool firstGreen = true; // whether the best places of this league can rise by two levels
    bool firstOrange = true; // whether the best places of this league can rise by three levels

    void setRank(int rank);
};

}
