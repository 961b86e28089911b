#pragma once

#include "runtime/gpu/Batch.h"

#include <string_view>

namespace runtime {

// What letters are taken from. Lengths are in parts of the text's size.
class Font : public Object {
public:
    struct Glyph {
        std::uint32_t id;
        std::uint32_t character; // the first one that it shows, counted in the text
        float advance;
        float x = 0; // from the pen
        float y = 0;
    };
    struct Image {
        Ref<Bitmap> bitmap;
        Rectangle part; // of the bitmap, whose sides count 1
        Rectangle area; // around the pen, at the size for which it was made
        double size = 1;
        Smoothing smoothing = Smoothing::Bilinear;
    };

    // Taken when a text asks for none.
    virtual double size() const = 0;
    virtual double ascent() const = 0;
    virtual double lineHeight() const = 0;
    virtual bool has(char32_t character) const = 0;

    // Adds the glyphs of a part of the text, all of one script and one direction, in the order in which they are read.
    virtual void shape(
        std::u32string_view text, std::size_t from, std::size_t to, bool rightToLeft, std::vector<Glyph>& glyphs) const
        = 0;

    // A glyph for a text of so many pixels, shifted to the right by a part of a pixel.
    virtual Image image(std::uint32_t glyph, double pixels, double shift) const = 0;
    // How finely it can be shifted.
    virtual int shifts() const { return 1; }
};

}
