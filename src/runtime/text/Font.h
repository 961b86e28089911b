#pragma once

#include "runtime/Geometry.h"
#include "runtime/gpu/Bitmap.h"
#include "runtime/gpu/Smoothing.h"

#include <string_view>

namespace runtime {

// A source of letters. Lengths are relative to the size of the text.
class Font : public Object {
public:
    struct Glyph {
        std::uint32_t id;
        std::uint32_t character; // position in the text of the first character that it shows
        float advance;
        float x = 0; // relative to the pen
        float y = 0; // relative to the pen, downwards
    };
    struct Image {
        Ref<Bitmap> bitmap;
        Rectangle part; // of the bitmap, as fractions of its width and height
        Rectangle area; // relative to the pen, for a text of `size`
        double size = 1;
        Smoothing smoothing = Smoothing::Bilinear;
    };

    // The size of a text that asks for none.
    virtual double size() const = 0;
    virtual double ascent() const = 0;
    virtual double lineHeight() const = 0;
    virtual bool has(char32_t character) const = 0;

    // Adds the glyphs of a part of the text, all of one script and one direction, in the order in which they are read.
    virtual void shape(
        std::u32string_view text, std::size_t from, std::size_t to, bool rightToLeft, std::vector<Glyph>& glyphs) const
        = 0;

    // Returns the picture of a glyph for a text of so many pixels, shifted to the right by a part of a pixel: a
    // multiple of 1 / shifts(). If the picture is for another size, which Image::size tells, the caller scales it. A
    // blank has no bitmap.
    virtual Image image(std::uint32_t glyph, double pixels, double shift) const = 0;
    // The number of different shifts within a pixel.
    virtual int shifts() const { return 1; }
};

}
