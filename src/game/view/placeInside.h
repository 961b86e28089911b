#pragma once

#include "core/Spacing.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/display/DisplayObject.h"

#include <algorithm>

namespace game {

// Greatest scale of pictures that grow with their room.
constexpr double GROWN = 1.8;

// Places a part in the middle of an area, and shrinks it if needed. `largest` is its greatest scale.
inline void placeInside(DisplayObject& part, const Rectangle& area, double largest = 1)
{
    part.setScale(largest);
    if (part.width() > area.width || part.height() > area.height)
        core::Spacing::scaleInBounds(part, unsigned(std::max(1.0, area.width)), unsigned(std::max(1.0, area.height)));
    part.setPosition(area.x + half(area.width - part.width()), area.y + half(area.height - part.height()));
}

}
