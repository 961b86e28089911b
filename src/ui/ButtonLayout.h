#pragma once

#include "core/Spacing.h"
#include "ui/Forward.h"

namespace ui {

// Where a button puts what it shows.
struct ButtonLayout {
    Spacing spacing { .gapH = 10, .gapV = 10 };
    // Of label, icon and tag.
    int offsetX = 0;
    int offsetY = 0;
    // The label leaves room for the icon.
    bool iconInLayout = true;
    int iconOffsetX = 0;
    int iconOffsetY = 0;
};

}
