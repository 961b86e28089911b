/*
 * Cuts a texture into three that are made from the original, each with a frame of its own, so that
 * empty space trimmed off the texture still counts. Both directions share one calculation: for a
 * vertical cut, the axes are swapped before and after it.
 */
#include "ui/Scale3Textures.h"

#include <stdexcept>

namespace ui {

Scale3Textures::Scale3Textures(
    Ref<Texture> texture, double firstRegionSize, double secondRegionSize, Direction direction)
    : _texture(std::move(texture))
    , _firstRegionSize(firstRegionSize)
    , _secondRegionSize(secondRegionSize)
    , _direction(direction)
{
    // Written as a negation, the test also rejects NaN.
    if (!(secondRegionSize > 0))
        throw std::invalid_argument("The size of the second region must be greater than zero.");
    _first = cut(0, firstRegionSize);
    _second = cut(firstRegionSize, secondRegionSize);
    _third = cut(firstRegionSize + secondRegionSize, thirdRegionSize());
}

double Scale3Textures::thirdRegionSize() const
{
    const Rectangle& frame = _texture->frame();
    return std::max((horizontal() ? frame.width : frame.height) - _firstRegionSize - _secondRegionSize, 0.0);
}

// Turning twice gives the original area, so this converts in both directions.
static Rectangle turned(const Rectangle& area) { return { area.y, area.x, area.height, area.width }; }

// Returns the part of the texture between two positions along the direction of the cut.
Ref<Texture> Scale3Textures::cut(double from, double length) const
{
    const auto along = [&](const Rectangle& area) { return horizontal() ? area : turned(area); };
    const Rectangle frame = along(_texture->frame());
    const Rectangle kept = along({ 0, 0, _texture->width(), _texture->height() });
    // With a frame that starts at -5, the region from 0 to 20 covers the kept points 0 to 15, and
    // its own frame starts at -5 again, with a length of 20.
    const auto inside = [&](double at) { return std::clamp(at + frame.x, 0.0, kept.width); };
    const double start = inside(from), end = inside(from + length);
    return make<Texture>(*_texture, along({ start, 0, end - start, kept.height }),
        along({ from + frame.x - start, frame.y, length, frame.height }));
}

}
