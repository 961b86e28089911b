#pragma once

#include <array>

namespace runtime {

// Turns colours into others: each part of the new one is a sum of the parts of the old one and a constant.
class ColorMatrix {
public:
    // From -1, grey, over 0, as it is, to any strength.
    ColorMatrix& adjustSaturation(double change);
    // From -1, black, to 1, white.
    ColorMatrix& adjustBrightness(double change);
    // So much white over it.
    ColorMatrix& addWhite(double part);
    // This change, then the next one.
    ColorMatrix& concat(const ColorMatrix& next);

    bool operator==(const ColorMatrix&) const = default;

    // Red, green, blue and alpha of the old colour and the constant, for each part of the new one.
    std::array<std::array<float, 5>, 4> rows { { { 1, 0, 0, 0, 0 }, { 0, 1, 0, 0, 0 }, { 0, 0, 1, 0, 0 },
        { 0, 0, 0, 1, 0 } } };
};

}
