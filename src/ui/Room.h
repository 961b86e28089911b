#pragma once

#include "runtime/Align.h"
#include "runtime/Geometry.h"
#include "ui/Forward.h"

namespace ui {

// An area that is divided among views: each call cuts a strip off one edge, plus a gap, and returns the strip.
struct Room : Rectangle {
    Room takeLeft(double size, double gap = 0);
    Room takeRight(double size, double gap = 0);
    Room takeTop(double size, double gap = 0);
    Room takeBottom(double size, double gap = 0);
};

// Gives the view the position and size of the area. Here and below, a size that is right already isn't set again:
// repeated layouts are cheap and don't stop scrolling.
void fill(DisplayObject& part, const Rectangle& area);
// Makes the view as wide as the area and centers it vertically.
void spread(DisplayObject& part, const Rectangle& area);
// Keeps the size of the view, aligns it horizontally and centers it vertically.
void place(DisplayObject& part, const Rectangle& area, HorizontalAlign align = HorizontalAlign::Left);

}
