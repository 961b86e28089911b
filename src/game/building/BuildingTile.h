#pragma once

#include "game/building/BuildingType.h"

namespace game {

// A type of buildings among others.
struct BuildingTile : Object {
    Ref<BuildingType> buildingType;
    bool available = true; // else it is grey
    int number = 0; // so many stand; 0 for what the type says
    int stadiumLevel = 0; // at which so many may stand; 0 for the highest
    std::string mark {}; // a picture that tells whether it stands, or why it is grey
};

}
