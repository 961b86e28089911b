#pragma once

#include "ui/ButtonSettings.h"

namespace ui {

// The look of a kind of selects and of the lists that they open.
struct SelectSettings {
    // Of the select and of the rows of its list.
    ButtonSettings buttonSettings {};
    TextSettings optionTextSettings {};
    // Between the rows.
    unsigned optionGap = 0;
    // At the right end, as a sign that there is a list.
    Ref<Texture> iconTexture = nullptr;
    // The list opens beside the select instead of in a dialog.
    bool isCallout = false;
};

}
