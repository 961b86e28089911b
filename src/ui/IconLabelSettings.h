#pragma once

#include "runtime/gpu/Texture.h"
#include "ui/TextSettings.h"

namespace ui {

// The look of a kind of icon labels.
struct IconLabelSettings {
    // Its horizontal alignment is also that of icon and text together.
    TextSettings textSettings {};
    Ref<Texture> iconTexture = nullptr;
    HorizontalAlign iconAlign = HorizontalAlign::Left;
    int gap = 0;
    // Below 0 it is as large as its contents.
    double width = -1;
    double height = -1;
};

}
