/*
 * Names the colours as constants with red in the highest byte and no alpha, so translucent parts
 * set their alpha on the display object instead.
 */
#pragma once

#include "runtime/Color.h"

namespace core {

// The colours of art/flat/club.gpl that the windows above the game use.
struct Palette {
    static constexpr runtime::Color PURE = 0xffffff;
    // Slightly darker than PURE; an AlertButton without a background colour gets this one.
    static constexpr runtime::Color WHITE = 0xf5f6f8;
    static constexpr runtime::Color CONCRETE = 0xc9ced6;
    static constexpr runtime::Color HAZE = 0xc6d9ee;
    static constexpr runtime::Color NAVY = 0x14315c;
    static constexpr runtime::Color NIGHT = 0x0e2345;
    static constexpr runtime::Color INK = 0x1b2433;
    static constexpr runtime::Color ROYAL = 0x2668c4;
    static constexpr runtime::Color GRASS = 0x7ac04c;
    static constexpr runtime::Color FIELD = 0x48a042;
    static constexpr runtime::Color CORAL = 0xf58476;
    static constexpr runtime::Color RED = 0xd64034;
};

}
