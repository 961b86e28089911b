#pragma once

#include "runtime/Geometry.h"
#include "runtime/gpu/Bitmap.h"

struct FT_GlyphSlotRec_;

namespace runtime {

// One of the layers in which a letter is drawn, such as its shade, an edge and the letter itself. Lengths are relative
// to the size of the text.
struct LetterLayer {
    Color color = 0xffffff;
    double alpha = 1;
    double right = 0; // how far the layer is moved
    double down = 0;
    double rim = 0; // how far the layer reaches beyond the letter on all sides
};

struct DrawnLetter {
    Ref<Bitmap> picture; // null for a blank
    Point corner; // top left corner, in pixels from the pen
};

// Draws the layers of an outline for a text of so many pixels, the lowest first, shifted to the right by a part of a
// pixel.
DrawnLetter drawLetter(FT_GlyphSlotRec_* outline, const std::vector<LetterLayer>& layers, double pixels, double shift);

}
