#pragma once

#include "runtime/gpu/Texture.h"
#include "ui/TextSettings.h"

namespace ui {

// The look of a kind of icon label.
struct IconLabelSettings {
    // The horizontal alignment applies to icon and text together.
    TextSettings textSettings {};
    Ref<Texture> iconTexture = nullptr;
    HorizontalAlign iconAlign = HorizontalAlign::Left; // side of the text on which the icon stands
    int gap = 0;
    // The size of the label; below 0 the label is as large as its contents.
    double width = -1;
    double height = -1;
};

}
