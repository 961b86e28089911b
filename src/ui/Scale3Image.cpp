/*
 * Draws a texture as three slices in a row, along the direction in which it was cut. The size
 * setters keep a whole, non-negative size in the hit area, which hit tests, bounds and drawing
 * share. On each draw, the virtual cut() divides the length, so a variant only has to replace that
 * step. Children are drawn last, above the slices.
 */
#include "ui/Scale3Image.h"

#include "runtime/Numbers.h"
#include "runtime/gpu/Painter.h"

namespace ui {

Scale3Image::Scale3Image(Scale3Textures textures, double width, double height)
    : _textures(std::move(textures))
{
    const Rectangle& frame = _textures.texture()->frame();
    Scale3Image::setW(width > 0 ? width : frame.width);
    Scale3Image::setH(height > 0 ? height : frame.height);
}

void Scale3Image::setTextures(Scale3Textures textures)
{
    _textures = std::move(textures);
    redraw();
}

static double whole(double size) { return std::max(toInt(size), 0); }

void Scale3Image::setW(double w)
{
    Container::setW(w);
    change(_hitArea.width, whole(w));
}

void Scale3Image::setH(double h)
{
    Container::setH(h);
    change(_hitArea.height, whole(h));
}

DisplayObject* Scale3Image::hitTest(Point point)
{
    return visible() && touchable() && _hitArea.contains(point) ? this : nullptr;
}

Scale3Image::Lengths Scale3Image::cut(double room, double scale) const
{
    const double first = _textures.firstRegionSize() * scale, third = _textures.thirdRegionSize() * scale;
    const double middle = room - first - third;
    if (middle >= 0)
        return { first, middle, third };
    // If the ends don't fit, each gives up half of what is missing: 20 and 30 in a room of 40
    // become 15 and 25. The clamp matters when one end is shorter than its half.
    const double rest = std::clamp(first + middle / 2, 0.0, room);
    return { rest, 0, room - rest };
}

OuterScale3Image::Lengths OuterScale3Image::cut(double room, double scale) const
{
    // A middle of 20 in a room of 100 leaves 40 for each end. If the middle is longer than the
    // room, the ends become negative and draw() skips them.
    const double middle = textures().secondRegionSize() * scale, first = half(room - middle);
    return { first, middle, room - first - middle };
}

void Scale3Image::draw(Painter& painter, const Look& look)
{
    const bool across = _textures.horizontal();
    const Rectangle& frame = _textures.texture()->frame();
    const double room = across ? _hitArea.width : _hitArea.height;
    const double thickness = across ? _hitArea.height : _hitArea.width;
    // The thickness sets the scale, so a slice that isn't stretched keeps its proportions.
    const Lengths lengths = cut(room, thickness / (across ? frame.height : frame.width));
    const auto slice = [&](const Ref<Texture>& texture, double at, double length, Smoothing smoothing) {
        if (!(length > 0 && thickness > 0))
            return;
        const Rectangle area = across ? Rectangle { at, 0, length, thickness } : Rectangle { 0, at, thickness, length };
        painter.draw(texture->bitmap(), smoothing, texture->place(), texture->areaIn(area), look, _color);
    };
    slice(_textures.first(), 0, lengths[0], Smoothing::Trilinear);
    slice(_textures.second(), lengths[0], lengths[1], Smoothing::Bilinear);
    slice(_textures.third(), room - lengths[2], lengths[2], Smoothing::Trilinear);
    Container::draw(painter, look);
}

}
