#pragma once

#include "game/Forward.h"
#include "ui/Text.h"

namespace game {

// A red that can be read on the dark blue of the screens.
constexpr Color WARNING_COLOR = 0xff6a5c;

// Colours a text red, with an edge that sets it off from the blue background, or white and without an edge if `warns`
// is false. Red is for what the manager lacks or can't have.
inline void warn(Text& text, bool warns = true)
{
    constexpr double EDGE = 0.1;
    text.setColor(warns ? WARNING_COLOR : WHITE);
    text.setFilter(warns ? TextSettings::outline(EDGE) : nullptr);
}

}
