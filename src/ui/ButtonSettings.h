#pragma once

#include "ui/ButtonBackground.h"
#include "ui/ButtonLayout.h"
#include "ui/TextSettings.h"

namespace ui {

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
