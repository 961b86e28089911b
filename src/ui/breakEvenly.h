#pragma once

#include "ui/Text.h"

#include <cmath>
#include <utility>

namespace ui {

// Breaks a text into lines of similar length, within the given width, and narrows its box to them. This avoids a last
// line with a single word.
inline void breakEvenly(Text& text, double width)
{
    auto format = text.format();
    const auto align = std::exchange(format.horizontalAlign, HorizontalAlign::Center);
    text.setWidth(width);
    text.setFormat(format); // centered text has lines of equal length
    width = std::ceil(text.textBounds().width);
    format.horizontalAlign = align;
    text.setFormat(format);
    text.setWidth(width);
}

}
