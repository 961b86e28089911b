#pragma once

#include <array>

namespace runtime {

// Turns colours into others: each part of the new one is a sum of the parts of the old one and a constant.
class ColorMatrix {
public:
    // -1 gives grey, 0 changes nothing, and larger numbers give stronger colours.
    ColorMatrix& adjustSaturation(double change);
    // -1 gives black, 0 changes nothing, and 1 gives white.
    ColorMatrix& adjustBrightness(double change);
    // Lays white over the colours, from 0 to 1.
    ColorMatrix& addWhite(double part);
    // Adds a change that is applied after this one.
    ColorMatrix& concat(const ColorMatrix& next);

    bool operator==(const ColorMatrix&) const = default;

    // For each part of the new colour, how much it takes of the old red, green, blue and alpha, and a constant. Parts
    // go from 0 to 1.
    std::array<std::array<float, 5>, 4> rows { { { 1, 0, 0, 0, 0 }, { 0, 1, 0, 0, 0 }, { 0, 0, 1, 0, 0 },
        { 0, 0, 0, 1, 0 } } };
};

}
