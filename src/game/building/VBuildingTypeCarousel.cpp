#include "game/building/VBuildingTypeCarousel.h"

namespace game {

constexpr double SHOWN_ABOVE = 100;

void VBuildingTypeCarousel::setH(double h)
{
    InfiniteCarousel::setH(h);
    mask()->setY(-SHOWN_ABOVE);
    mask()->setHeight(h + SHOWN_ABOVE);
}

// Touches above the tiles go to what lies there.
DisplayObject* VBuildingTypeCarousel::hitTest(Point point) { return point.y < 0 ? nullptr : ListOf::hitTest(point); }

}
