#pragma once

#include "runtime/Align.h"
#include "runtime/Color.h"

#include <string>

namespace runtime {

// How a text looks.
struct TextFormat {
    // A registered bitmap font; any other name is the program's own face.
    std::string font = "Arial";
    // Below 0 it is the font's own.
    double size = -1;
    Color color = 0xffffff;
    bool bold = false;
    bool italic = false;
    bool underline = false;
    HorizontalAlign horizontalAlign = HorizontalAlign::Center;
    VerticalAlign verticalAlign = VerticalAlign::Center;

    bool operator==(const TextFormat&) const = default;
};

}
