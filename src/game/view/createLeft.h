#pragma once

#include "game/G.h"
#include "game/Theme.h"

namespace game {

// A text that begins at the left. One that grows wraps, and is as high as it needs.
inline Ref<Text> createLeft(TextSettings settings, bool grows = false)
{
    settings.horizontalAlign = HorizontalAlign::Left;
    if (grows)
        settings.setAutoSizeV(true);
    return G::theme().createText(settings);
}

}
