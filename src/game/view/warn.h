#pragma once

#include "game/Forward.h"
#include "ui/Text.h"

namespace game {

// Writes in red what one lacks or can't have, with an edge that parts it from the blue behind it; else in white.
inline void warn(Text& text, bool warns = true)
{
    constexpr Color RED = 0xff0000;
    constexpr double EDGE = 0.1;
    text.setColor(warns ? RED : WHITE);
    text.setFilter(warns ? TextSettings::outline(EDGE) : nullptr);
}

}
