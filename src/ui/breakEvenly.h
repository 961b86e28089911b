#pragma once

#include "runtime/Numbers.h"
#include "ui/Text.h"

namespace ui {

// Makes a text no wider than this, and then as narrow as its lines let it: no word stands alone on the last one.
inline void breakEvenly(Text& text, double width)
{
    text.setWidth(width);
    const auto fewest = text.layout().lines().size();
    const double scale = text.textScale();
    for (double step = half(width); step >= 1; step = half(step)) {
        text.setWidth(width - step);
        if (text.layout().lines().size() <= fewest && text.textScale() >= scale)
            width -= step;
    }
    text.setWidth(width);
}

}
