#pragma once

#include "server/club/Club.h"

namespace server {

// An opponent whom the manager can challenge, in one of the places of the map.
struct Challenge : Model {
    int teamId = 0;
    int position = 0; // place on the map, from 0
    double changeTime = 0; // from which the manager can ask for another opponent
    // Reward for winning: money, and additional fans.
    int money = 0;
    int spectators = 0;

    const Fields& fields() const override;
};

}
