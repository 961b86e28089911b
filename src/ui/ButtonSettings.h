#pragma once

#include "ui/ButtonBackground.h"
#include "ui/ButtonLayout.h"
#include "ui/TextSettings.h"

#include <optional>

namespace ui {

// The look of a kind of button.
struct ButtonSettings : ButtonLayout {
    // The size of the button; -1 leaves the size unchanged.
    double w = -1;
    double h = -1;
    // The look of the label that the button gets with its first text. If missing, it gets no label.
    std::optional<TextSettings> textSettings {};
    Ref<IButtonBackground> background = nullptr; // for a button that has none yet
};

}
