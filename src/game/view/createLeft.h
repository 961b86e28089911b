#pragma once

#include "game/G.h"
#include "game/Theme.h"

namespace game {

// Creates a text aligned to the left. With `grows`, the text wraps and is as high as it needs.
inline Ref<Text> createLeft(TextSettings settings, bool grows = false)
{
    settings.horizontalAlign = HorizontalAlign::Left;
    if (grows)
        settings.setAutoSizeV(true);
    return G::theme().createText(settings);
}

}
