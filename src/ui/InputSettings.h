#pragma once

#include "ui/TextSettings.h"

namespace ui {

// The look of an Input, which reads textSettings and selectionColor only when it is created.
struct InputSettings {
    TextSettings textSettings;
    // The size that a theme gives a new Input unless it is told another. The Input itself ignores it.
    unsigned width = 0;
    unsigned height = 0;
    int paddingL = 0;
    int paddingR = 0;
    int paddingT = 0;
    int paddingB = 0;
    int gap = 0; // between the text and the button that clears it
    // If false, the button that clears the text fills the height.
    bool cancelCentered = true;
    Color selectionColor = 0x5a9ee6;

    void setPadding(int all) { paddingL = paddingR = paddingT = paddingB = all; }
};

}
