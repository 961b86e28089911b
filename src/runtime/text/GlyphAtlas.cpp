#include "runtime/text/GlyphAtlas.h"

namespace runtime {

constexpr int SIDE = 512;
// With more pages, the atlas starts anew: most letters then have sizes that showed only while something was zoomed.
constexpr int MOST_PAGES = 16;
// The gap between letters, so that none shows parts of its neighbours when it is drawn between pixels.
constexpr int GAP = 1;

GlyphAtlas& GlyphAtlas::shared()
{
    static GlyphAtlas atlas;
    return atlas;
}

const Font::Image* GlyphAtlas::find(std::uint64_t key) const
{
    const auto found = _images.find(key);
    return found == _images.end() ? nullptr : &found->second;
}

const Font::Image& GlyphAtlas::add(std::uint64_t key, const Ref<Bitmap>& letter, Point corner, double size)
{
    if (!letter)
        return _images[key] = {};
    const int width = std::min(letter->width(), SIDE - 2 * GAP), height = std::min(letter->height(), SIDE - 2 * GAP);
    if (_x + width + GAP > SIDE) {
        _x = GAP;
        _y += _rowHeight + GAP;
        _rowHeight = 0;
    }
    if (!_page || _y + height + GAP > SIDE)
        openPage();
    for (int y = 0; y < height; ++y)
        std::copy_n(letter->row(y), width, _page->row(_y + y) + _x);
    _page->touch();
    const Rectangle place { double(_x), double(_y), double(width), double(height) };
    _x += width + GAP;
    _rowHeight = std::max(_rowHeight, height);
    constexpr double PART = 1.0 / SIDE;
    return _images[key] = { _page, { place.x * PART, place.y * PART, place.width * PART, place.height * PART },
        { corner.x, corner.y, place.width, place.height }, size };
}

// Starts a new page. The old ones live as long as something is drawn from them.
void GlyphAtlas::openPage()
{
    if (++_pages > MOST_PAGES) {
        _images.clear();
        _pages = 1;
    }
    _page = make<Bitmap>(SIDE, SIDE);
    _x = _y = GAP;
    _rowHeight = 0;
}

}
