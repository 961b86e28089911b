/*
 * A caller cuts strips off a shrinking room and hands them to fill(), spread() or place(), so the
 * order of the cuts decides which strip gets a corner.
 */
#include "ui/Room.h"

#include "runtime/Numbers.h"
#include "ui/Container.h"

namespace ui {

// With a width of 100, takeLeft(30, 5) returns the first 30 points and leaves 65, which start 35
// further right.
Room Room::takeLeft(double size, double gap)
{
    const Room strip { { x, y, size, height } };
    x += size + gap;
    width -= size + gap;
    return strip;
}

Room Room::takeRight(double size, double gap)
{
    const Room strip { { right() - size, y, size, height } };
    width -= size + gap;
    return strip;
}

Room Room::takeTop(double size, double gap)
{
    const Room strip { { x, y, width, size } };
    y += size + gap;
    height -= size + gap;
    return strip;
}

Room Room::takeBottom(double size, double gap)
{
    const Room strip { { x, bottom() - size, width, size } };
    height -= size + gap;
    return strip;
}

void fill(DisplayObject& part, const Rectangle& area)
{
    part.setPosition(area.x, area.y);
    if (part.layoutWidth() == area.width && part.layoutHeight() == area.height)
        return;
    if (auto* const view = dynamic_cast<Container*>(&part))
        return view->resize(area.width, area.height);
    part.setLayoutWidth(area.width);
    part.setLayoutHeight(area.height);
}

void spread(DisplayObject& part, const Rectangle& area)
{
    // The width goes first, because place() centers by the height, which can depend on the width.
    if (part.layoutWidth() != area.width)
        part.setLayoutWidth(area.width);
    place(part, area);
}

// Positions refer to the pivot, so its scaled distance is added to bring the top left corner to
// the aligned place.
void place(DisplayObject& part, const Rectangle& area, HorizontalAlign align)
{
    // While a part is being shaken, its pivot is in its middle.
    part.setX(area.x + std::floor(before(align, area.width - part.layoutWidth())) + part.pivotX() * part.scaleX());
    part.setY(area.y + half(area.height - part.layoutHeight()) + part.pivotY() * part.scaleY());
}

}
