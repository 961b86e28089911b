#pragma once

#include "runtime/Align.h"
#include "runtime/Color.h"

#include <string>

namespace runtime {

// How a text looks.
struct TextFormat {
    // The name of a registered bitmap font. Any other name stands for the program's own font.
    std::string font = "Arial";
    // If this is 0 or less, the text has the font's own size.
    double size = -1;
    Color color = 0xffffff;
    bool bold = false;
    bool italic = false;
    bool underline = false;
    HorizontalAlign horizontalAlign = HorizontalAlign::Center;
    VerticalAlign verticalAlign = VerticalAlign::Center;
    // Whether lines are read from right to left whatever they begin with. Otherwise their first letter decides.
    bool rightToLeft = false;

    bool operator==(const TextFormat&) const = default;
};

}
