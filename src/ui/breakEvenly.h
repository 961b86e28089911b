#pragma once

#include "ui/Text.h"

#include <cmath>
#include <utility>

namespace ui {

// Makes a text no wider than this, and then as narrow as its lines let it: no word stands alone on the last one.
inline void breakEvenly(Text& text, double width)
{
    auto format = text.format();
    const auto align = std::exchange(format.horizontalAlign, HorizontalAlign::Center);
    text.setWidth(width);
    text.setFormat(format); // whose lines are equally long
    width = std::ceil(text.textBounds().width);
    format.horizontalAlign = align;
    text.setFormat(format);
    text.setWidth(width);
}

}
