#pragma once

#include "core/Spacing.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/display/DisplayObject.h"

#include <algorithm>

namespace game {

// The value of `largest` for pictures that may become larger than they were drawn.
constexpr double GROWN = 1.8;

// Places a part in the middle of an area, at the scale `largest` or, if it doesn't fit, as large as fits.
inline void placeInside(DisplayObject& part, const Rectangle& area, double largest = 1)
{
    part.setScale(largest);
    if (part.width() > area.width || part.height() > area.height)
        core::Spacing::scaleInBounds(part, unsigned(std::max(1.0, area.width)), unsigned(std::max(1.0, area.height)));
    part.setPosition(area.x + half(area.width - part.width()), area.y + half(area.height - part.height()));
}

}
