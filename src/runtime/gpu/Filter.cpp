#include "runtime/gpu/Filter.h"

namespace runtime {

// The largest standard deviation, in pixels. Beyond it, the samples lie too far apart.
constexpr double MOST_BLUR = 40;

// Colours change the same before and after they are mixed, so the object needs no canvas of its own.
void ColorFilter::draw(
    Painter& painter, const Rectangle&, const Look& look, const std::function<void(const Look&)>& object)
{
    const auto outer = painter.colors();
    painter.setColors(outer ? ColorMatrix(_colors).concat(*outer) : _colors);
    object(look);
    painter.setColors(outer);
}

// Returns the canvas, after replacing it if it is too small.
static const Ref<Canvas>& fitted(Ref<Canvas>& canvas, const Rectangle& area)
{
    const int width = int(area.width), height = int(area.height);
    if (!canvas || canvas->width() < width || canvas->height() < height)
        canvas = make<Canvas>(width, height);
    return canvas;
}

static Rectangle grown(const Rectangle& area, double x, double y)
{
    return Rectangle::between(
        std::floor(area.x - x), std::floor(area.y - y), std::ceil(area.right() + x), std::ceil(area.bottom() + y));
}

void BlurFilter::draw(
    Painter& painter, const Rectangle& bounds, const Look& look, const std::function<void(const Look&)>& object)
{
    const Matrix& matrix = look.matrix;
    const double x = std::min(_x * std::hypot(matrix.a, matrix.b) / 2, MOST_BLUR);
    const double y = std::min(_y * std::hypot(matrix.c, matrix.d) / 2, MOST_BLUR);
    const Point offset = _shadow ? matrix * _shadow->offset - Point { matrix.x, matrix.y } : Point();
    // Parts that lie further outside the clip cannot reach into it.
    const Rectangle& clip = painter.clip();
    const double nearX = 3 * x + std::min(std::abs(offset.x), clip.width);
    const double nearY = 3 * y + std::min(std::abs(offset.y), clip.height);
    const Rectangle area = grown(clip, nearX, nearY).cutTo(grown(bounds, 3 * x, 3 * y));
    // The object is out of sight, but is visited all the same, so that its next change requests a frame.
    if (!(area.width > 0 && area.height > 0))
        return object(look);

    const auto copy = [&](const Ref<Canvas>& canvas, Point to, double alpha, Color tint) {
        const Rectangle part { 0, 0, area.width / canvas->width(), area.height / canvas->height() };
        painter.draw(canvas, Smoothing::Bilinear, part, { to.x, to.y, area.width, area.height }, { {}, alpha }, tint);
    };
    const auto colors = painter.colors();
    painter.drawInto(fitted(_object, area), [&] {
        painter.setColors(colors);
        Look inside = look;
        inside.matrix.x -= area.x;
        inside.matrix.y -= area.y;
        object(inside);
    });
    painter.drawInto(fitted(_blurred, area), [&] {
        painter.setBlur(Blur { { x, 0 } });
        copy(_object, {}, 1, WHITE);
    });
    const Point corner { area.x, area.y };
    painter.setColors({});
    painter.setBlur(Blur { { 0, y }, _shadow ? _shadow->strength : 0 });
    // The object's own alpha is in the canvas already.
    copy(_blurred, corner + offset, _shadow ? _shadow->alpha : 1, _shadow ? _shadow->color : WHITE);
    painter.setBlur({});
    if (_shadow)
        copy(_object, corner, 1, WHITE);
    painter.setColors(colors);
}

}
