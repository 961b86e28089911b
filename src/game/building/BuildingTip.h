#pragma once

#include "game/Forward.h"
#include "runtime/Color.h"

#include <string>

namespace game {

// What the manager is invited to do with a building of his map.
struct BuildingTip {
    // The team may still be unknown.
    static BuildingTip of(const Building& building, const Ref<Team>& team);

    std::string type {}; // of the tooltip; empty for none
    std::string text {};
    Color color = 0xffffff;
    double delay = 0; // milliseconds until it counts; NaN for none
};

}
