#pragma once

#include "core/Spacing.h"
#include "ui/ButtonBackground.h"
#include "ui/TextSettings.h"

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

// The look of a kind of button. A copy can be changed by itself.
struct ButtonSettings : ButtonLayout {
    // -1 leaves it as large as what it shows.
    double w = -1;
    double h = -1;
    // Of the label; without them it gets none.
    std::optional<TextSettings> textSettings {};
    Ref<IButtonBackground> background = nullptr;
};

}
