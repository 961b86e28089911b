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

    // Pictures that rise above the row are visible there, but take no touches.
    void setH(double h) override;
    DisplayObject* hitTest(Point point) override;
};

}
