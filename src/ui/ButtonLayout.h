#pragma once

#include "core/Spacing.h"
#include "ui/Forward.h"

namespace ui {

// How a button arranges its parts.
struct ButtonLayout {
    Spacing spacing { .gapH = 10, .gapV = 10 };
    int offsetX = 0; // shifts icon and tag if they are centered
    int offsetY = 0; // shifts label, icon and tag
    // Whether the label leaves room for the icon.
    bool iconInLayout = true;
    int iconOffsetX = 0;
    int iconOffsetY = 0;
};

}
