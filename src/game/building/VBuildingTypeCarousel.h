#pragma once

#include "game/building/VBuildingType.h"

namespace game {

// Tiles side by side.
class VBuildingTypeCarousel : public ListOf<BuildingTile, InfiniteCarousel> {
public:
    VBuildingTypeCarousel()
        : ListOf(rowsOf<VBuildingType>(), VBuildingType::WIDTH, VBuildingType::GAP)
    {
    }

    // Pictures rise above their tiles.
    void setH(double h) override;
    DisplayObject* hitTest(Point point) override;
};

}
