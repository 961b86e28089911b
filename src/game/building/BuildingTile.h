#pragma once

#include "game/building/BuildingType.h"

namespace game {

// A tile of a list of building types.
struct BuildingTile : Object {
    Ref<BuildingType> buildingType;
    bool available = true; // if false, the picture is grey; the tile can still be tapped
    int number = 0; // how many of these buildings the tile says the club has; 0 for BuildingType::number
    int stadiumLevel = 0; // stadium level that limits their number; 0 for the highest level
    std::string mark {}; // name of the picture that marks the tile as built or locked; empty for none
};

}
