#pragma once

#include "runtime/Geometry.h"
#include "runtime/gpu/Bitmap.h"

struct FT_GlyphSlotRec_;

namespace runtime {

// A letter may have several, such as its shade, an edge and itself. Lengths are in parts of the text's size.
struct LetterLayer {
    Color color = 0xffffff;
    double alpha = 1;
    double right = 0;
    double down = 0;
    double rim = 0;
};

struct DrawnLetter {
    Ref<Bitmap> picture; // null for a blank
    Point corner; // from the pen
};

// Draws an outline of that many pixels, the lowest layer first, shifted to the right by a part of a pixel.
DrawnLetter drawLetter(FT_GlyphSlotRec_* outline, const std::vector<LetterLayer>& layers, double pixels, double shift);

}
