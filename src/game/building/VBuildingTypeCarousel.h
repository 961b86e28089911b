#pragma once

#include "game/building/VBuildingType.h"

namespace game {

// A row of building types.
class VBuildingTypeCarousel : public ListOf<BuildingTile, InfiniteCarousel> {
public:
    VBuildingTypeCarousel()
        : ListOf(rowsOf<VBuildingType>(), VBuildingType::WIDTH, VBuildingType::GAP)
    {
    }

    // Leaves room for pictures that rise above their tiles.
    void setH(double h) override;
    DisplayObject* hitTest(Point point) override;
};

}
