#pragma once

#include "ui/ButtonSettings.h"

namespace ui {

// The look of a kind of select and of its list.
struct SelectSettings {
    // The look of the select and of the rows of its list.
    ButtonSettings buttonSettings {};
    TextSettings optionTextSettings {};
    // The gap between the rows of the list.
    unsigned optionGap = 0;
    // The icon at the right end of the select, which shows that a list can be opened.
    Ref<Texture> iconTexture = nullptr;
    // Whether the list opens beside the select instead of in a dialog.
    bool isCallout = false;
};

}
