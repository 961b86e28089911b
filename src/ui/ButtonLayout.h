#pragma once

#include "core/Spacing.h"
#include "ui/Forward.h"

namespace ui {

// How a button arranges its parts.
struct ButtonLayout {
    Spacing spacing { .gapH = 10, .gapV = 10 };
    // Shifts label, icon and tag.
    int offsetX = 0;
    int offsetY = 0;
    // Whether the label leaves room for the icon.
    bool iconInLayout = true;
    int iconOffsetX = 0;
    int iconOffsetY = 0;
};

}
