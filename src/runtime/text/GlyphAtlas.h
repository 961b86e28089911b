#pragma once

#include "runtime/gpu/Bitmap.h"
#include "runtime/text/Font.h"

#include <unordered_map>

namespace runtime {

// Keeps the drawn letters of all device fonts on a few shared bitmaps.
class GlyphAtlas {
public:
    // Coverage of a letter, a byte a pixel.
    struct Shape {
        int width;
        int height;
        int pitch;
        const std::uint8_t* coverage;
    };

    static GlyphAtlas& shared();

    const Font::Image* find(std::uint64_t key) const;
    const Font::Image& add(std::uint64_t key, const Shape& shape, Point corner, double size);

private:
    void openPage();

    std::unordered_map<std::uint64_t, Font::Image> _images;
    Ref<Bitmap> _page;
    int _pages = 0;
    int _x = 0;
    int _y = 0;
    int _rowHeight = 0;
};

}
