#pragma once

#include "runtime/Align.h"
#include "runtime/Geometry.h"
#include "ui/Forward.h"

namespace ui {

// An area that parts share: each takes a strip from an edge, with a gap beside it, and the last one gets what is left.
struct Room : Rectangle {
    Room takeLeft(double size, double gap = 0);
    Room takeRight(double size, double gap = 0);
    Room takeTop(double size, double gap = 0);
    Room takeBottom(double size, double gap = 0);
};

// These change nothing where the part is as it shall be, so that laying out again costs little and stops no scrolling.
// Exactly there.
void fill(DisplayObject& part, const Rectangle& area);
// As wide as the area, in the middle of its height.
void spread(DisplayObject& part, const Rectangle& area);
// In the middle of its height, too, and as wide as it is.
void place(DisplayObject& part, const Rectangle& area, HorizontalAlign align = HorizontalAlign::Left);

}
