#pragma once

#include "runtime/gpu/Bitmap.h"
#include "runtime/text/Font.h"

#include <unordered_map>

namespace runtime {

// Keeps the drawn letters of all device fonts on a few shared bitmaps. Forgets all letters when these are full.
class GlyphAtlas {
public:
    static GlyphAtlas& shared();

    // Returns null if the letter is not there. The image stays valid until the next add().
    const Font::Image* find(std::uint64_t key) const;
    // Copies a drawn letter to a shared bitmap. No other letter, size or font may have the same key. The letter is null
    // for a blank. `corner` is its top left corner, in pixels from the pen, and `size` that of the text for which it
    // was drawn.
    const Font::Image& add(std::uint64_t key, const Ref<Bitmap>& letter, Point corner, double size);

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
