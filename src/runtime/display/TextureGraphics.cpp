/*
 * Records a picture through chained calls and turns it into pixels only when toBitmapData() is
 * called. Drawing calls go to the Shape in _shape, which is the newest layer or the mask begun
 * after it; the constructor starts a first layer, so there is a target from the outset. _layers
 * holds the layers in stacking order, while a mask hangs from the shape that it masks. Circles and
 * ellipses are drawn as rounded rectangles, and arcs, polygons and arrows as runs of lines.
 * trim(), size() and crop() only store settings, which area() weighs when the bitmap is made.
 */
#include "runtime/display/TextureGraphics.h"

#include "runtime/Numbers.h"
#include "runtime/display/Shape.h"

#include <cmath>

namespace runtime {

TextureGraphics::TextureGraphics() { layer(); }

TextureGraphics& TextureGraphics::layer()
{
    _shape = std::make_shared<Shape>();
    _layers.push_back(_shape);
    return *this;
}

TextureGraphics& TextureGraphics::mask()
{
    // The mask isn't added to _layers, so it is neither painted nor measured as a layer of its
    // own. A second call in a row gives the mask itself a mask.
    _shape->mask = std::make_shared<Shape>();
    _shape = _shape->mask;
    return *this;
}

TextureGraphics& TextureGraphics::filter(const ColorMatrix& colors)
{
    // Effects pile up on the shape, whereas a second blend() or background() replaces the first.
    _shape->effects.push_back({ .colors = colors });
    return *this;
}

TextureGraphics& TextureGraphics::blur(double x, std::optional<double> y, int quality)
{
    _shape->effects.push_back({ x, y.value_or(x), quality, {}, 1, {} });
    return *this;
}

TextureGraphics& TextureGraphics::shadow(
    double distance, double degrees, Color color, double alpha, std::optional<double> blur)
{
    // With the default distance 4 and 45 degrees, the offset is about (2.83, 2.83), to the lower
    // right as y points down, and the blur is 4 each way.
    const double angle = degrees * std::numbers::pi / 180, soft = blur.value_or(distance);
    const Point offset { distance * std::cos(angle), distance * std::sin(angle) };
    _shape->effects.push_back({ soft, soft, 1, color, alpha, offset });
    return *this;
}

TextureGraphics& TextureGraphics::glow(double blurX, std::optional<double> blurY, Color color, double alpha)
{
    // A glow is a shadow without an offset.
    _shape->effects.push_back({ blurX, blurY.value_or(blurX), 1, color, alpha, {} });
    return *this;
}

TextureGraphics& TextureGraphics::blend(Blend mode)
{
    _shape->blend = mode;
    return *this;
}

TextureGraphics& TextureGraphics::background(Color color)
{
    _shape->background = color;
    return *this;
}

TextureGraphics& TextureGraphics::rotate(double radians)
{
    _shape->rotation = radians;
    return *this;
}

TextureGraphics& TextureGraphics::translate(double dx, double dy)
{
    _shape->offset = _shape->offset + Point { dx, dy };
    return *this;
}

TextureGraphics& TextureGraphics::fill(Color color, double alpha)
{
    _shape->fill(plainPaint(color, alpha));
    return *this;
}

// Cairo mixes the numbers of colours. Returns stops that lie so close together that this looks like mixed light.
static std::vector<TextureGraphics::Stop> mixedAsLight(const std::vector<TextureGraphics::Stop>& stops)
{
    constexpr int STEPS = 16;
    constexpr double GAMMA = 2.2;
    std::vector<TextureGraphics::Stop> all;
    for (std::size_t i = 0; i < stops.size(); ++i) {
        // The last stop is paired with itself, so it yields equal stops and the final colour is
        // kept.
        const auto &from = stops[i], &to = stops[std::min(i + 1, stops.size() - 1)];
        for (int step = 0; step < STEPS; ++step) {
            const double way = double(step) / STEPS;
            const auto part = [&](int shift) {
                // Raising to GAMMA turns a number into an amount of light, and 1 / GAMMA turns the
                // mix back. Halfway from 0 to 255 this gives about 186, where mixing the plain
                // numbers would give about 128.
                const auto light = [&](Color color) { return std::pow(color >> shift & 255, GAMMA); };
                return toUint(std::pow(std::lerp(light(from.color), light(to.color), way), 1 / GAMMA) + 0.5) << shift;
            };
            all.push_back({ part(16) | part(8) | part(0), std::lerp(from.alpha, to.alpha, way),
                std::lerp(from.ratio, to.ratio, way) });
        }
    }
    return all;
}

TextureGraphics& TextureGraphics::radialGradient(
    const std::vector<Stop>& stops, const Rectangle& area, const RadialGradient& gradient)
{
    // The gradient grows from the focal point to the unit circle. If that point lay on the circle,
    // the growing circles would not cover the whole plane, and part of it would stay unpainted.
    constexpr double INSIDE = 0.999;
    // Indexed by the value of Spread, so both must keep the same order. The same holds for CAPS
    // and JOINTS in lineStyle().
    constexpr cairo_extend_t SPREADS[] { CAIRO_EXTEND_PAD, CAIRO_EXTEND_REFLECT, CAIRO_EXTEND_REPEAT };
    const CairoPaint paint(
        cairo_pattern_create_radial(std::clamp(gradient.focalPointRatio, -INSIDE, INSIDE), 0, 0, 0, 0, 1),
        cairo_pattern_destroy);
    cairo_pattern_set_extend(paint.get(), SPREADS[std::size_t(gradient.spreadMethod)]);
    for (const auto& [color, alpha, ratio] :
        gradient.interpolationMethod == RadialGradient::Mix::LinearRgb ? mixedAsLight(stops) : stops) {
        const auto part = [&](int shift) { return (color >> shift & 255) / 255.0; };
        cairo_pattern_add_color_stop_rgba(paint.get(), ratio, part(16), part(8), part(0), alpha);
    }
    // Cairo applies the step added last first: the unit circle is scaled to the area, turned,
    // moved to the middle of the area and then changed by the gradient's matrix. For an area of
    // 100 by 50 at the origin, without a turn or matrix, (1, 0) lands on (100, 25).
    const Matrix& last = gradient.matrix;
    cairo_matrix_t matrix { last.a, last.b, last.c, last.d, last.x, last.y };
    cairo_matrix_translate(&matrix, area.x + area.width / 2, area.y + area.height / 2);
    cairo_matrix_rotate(&matrix, gradient.rotation);
    cairo_matrix_scale(&matrix, area.width / 2, area.height / 2);
    // A pattern's matrix leads from the drawing to the pattern, hence the inverse. An area without
    // width or height has none, and the pattern then keeps its unit circle.
    if (cairo_matrix_invert(&matrix) == CAIRO_STATUS_SUCCESS)
        cairo_pattern_set_matrix(paint.get(), &matrix);
    _shape->fill(paint);
    return *this;
}

TextureGraphics& TextureGraphics::end()
{
    _shape->end();
    return *this;
}

TextureGraphics& TextureGraphics::lineStyle(
    std::optional<double> thickness, Color color, double alpha, const LineEnds& ends)
{
    // Cairo strokes nothing at a width of 0, so a thickness of 0 becomes a very thin line. Only a
    // missing thickness turns the outline off.
    constexpr double THINNEST = 1e-3;
    constexpr cairo_line_cap_t CAPS[] { CAIRO_LINE_CAP_BUTT, CAIRO_LINE_CAP_ROUND, CAIRO_LINE_CAP_SQUARE };
    constexpr cairo_line_join_t JOINTS[] { CAIRO_LINE_JOIN_MITER, CAIRO_LINE_JOIN_ROUND, CAIRO_LINE_JOIN_BEVEL };
    std::optional<Shape::Line> line;
    if (thickness)
        line = { std::max(*thickness, THINNEST), CAPS[std::size_t(ends.caps)], JOINTS[std::size_t(ends.joints)],
            ends.miterLimit };
    _shape->lineStyle(line, plainPaint(color, alpha));
    return *this;
}

TextureGraphics& TextureGraphics::move(double x, double y)
{
    _shape->move({ x, y });
    return *this;
}

TextureGraphics& TextureGraphics::line(double x, double y)
{
    _shape->line({ x, y });
    return *this;
}

TextureGraphics& TextureGraphics::lines(const std::vector<Point>& points)
{
    for (const Point point : points)
        _shape->line(point);
    return *this;
}

TextureGraphics& TextureGraphics::rect(
    double width, double height, double x, double y, double cornerWidth, std::optional<double> cornerHeight)
{
    // These are the radii of a corner, half its size. The size is capped at that of the rectangle,
    // so that opposite corners meet at most in the middle.
    const double across = std::min(cornerWidth, width) / 2;
    const double down = std::min(cornerHeight.value_or(cornerWidth), height) / 2;
    const bool isRound = across > 0 && down > 0;
    // The path below begins and ends here.
    _shape->move(isRound ? Point { x + width, y + height - down } : Point { x, y });
    _shape->draw([&](cairo_t* path) {
        if (!isRound)
            return cairo_rectangle(path, x, y, width, height);
        // Without this, the first arc would be joined by a line to wherever the path was before.
        cairo_new_sub_path(path);
        // Goes clockwise from the bottom right corner. cairo_arc() itself draws a line from the
        // end of the previous corner, which makes the straight sides.
        for (int corner = 0; corner < 4; ++corner) {
            const bool right = corner == 0 || corner == 3, bottom = corner < 2;
            // Each corner is a quarter of a unit circle, stretched to its radii. Restoring undoes
            // the stretching for the next corner but keeps the path.
            cairo_save(path);
            cairo_translate(path, right ? x + width - across : x + across, bottom ? y + height - down : y + down);
            cairo_scale(path, across, down);
            cairo_arc(path, 0, 0, 1, corner * std::numbers::pi / 2, (corner + 1) * std::numbers::pi / 2);
            cairo_restore(path);
        }
        cairo_close_path(path);
    });
    return *this;
}

TextureGraphics& TextureGraphics::circle(double radius, std::optional<double> x, std::optional<double> y)
{
    return ellipse(radius, radius, x, y);
}

TextureGraphics& TextureGraphics::ellipse(
    double radiusX, double radiusY, std::optional<double> x, std::optional<double> y)
{
    // Corners as large as the rectangle leave no straight sides. A circle of radius 10 becomes a
    // 20 by 20 rectangle at (0, 0) whose corners have radii of 10.
    return rect(2 * radiusX, 2 * radiusY, x.value_or(radiusX) - radiusX, y.value_or(radiusY) - radiusY, 2 * radiusX,
        2 * radiusY);
}

TextureGraphics& TextureGraphics::arc(double radius, const Arc& arc, std::optional<double> x, std::optional<double> y)
{
    constexpr double TURN = 2 * std::numbers::pi;
    const double step = std::abs(arc.step);
    // Written this way round, the test also refuses a step that is not a number. A step of 0 would
    // never reach the end.
    if (!(step > 0))
        throw std::invalid_argument("An arc needs a step.");
    // A full turn would become 0 in fmod() and draw nothing, so it is kept.
    const double start = std::fmod(arc.start, TURN), end = arc.end == TURN ? TURN : std::fmod(arc.end, TURN);
    const double way = arc.counterClockwise ? -1 : 1;
    std::vector<Point> points;
    // Multiplying by way lets one comparison serve both directions. The angle is worked out from
    // the count of points, so rounding errors don't add up. The end itself is left out: a full
    // turn in steps of 0.01 has 629 points, the last at 6.28.
    for (double angle = start; way * angle < way * end; angle = start + way * step * double(points.size()))
        points.push_back(
            { x.value_or(radius) + radius * std::cos(angle), y.value_or(radius) + radius * std::sin(angle) });
    if (!arc.onlyLine && !points.empty())
        _shape->move(points[0]);
    return lines(points);
}

TextureGraphics& TextureGraphics::polygon(int sides, double length, double x, double y)
{
    // The distance from the centre to a corner: a square with sides of 10 gets about 7.07.
    const double radius = length / (2 * std::sin(std::numbers::pi / sides));
    std::vector<Point> points;
    for (int i = 0; i < sides; ++i) {
        const double angle = 2 * std::numbers::pi * i / sides;
        points.push_back({ x + radius * std::cos(angle), y + radius * std::sin(angle) });
    }
    // Starting at the last corner makes the first line close the polygon.
    if (!points.empty())
        _shape->move(points.back());
    return lines(points);
}

TextureGraphics& TextureGraphics::arrow(
    double length, double thickness, double tipLength, double tipWidth, double x, double y)
{
    // For a length of 100, a thickness of 10 and a tip of 30 by 40, the neck is at x + 70, the
    // shaft reaches 5 to each side and the tip 20.
    const double neck = x + length - tipLength, side = thickness / 2, wing = tipWidth / 2;
    _shape->move({ x, y });
    return lines({ { x, y - side }, { neck, y - side }, { neck, y - wing }, { x + length, y }, { neck, y + wing },
        { neck, y + side }, { x, y + side }, { x, y } });
}

TextureGraphics& TextureGraphics::trim(bool trimmed)
{
    _trimmed = trimmed;
    return *this;
}

TextureGraphics& TextureGraphics::size(int width, int height)
{
    _width = width;
    _height = height;
    return trim(false);
}

TextureGraphics& TextureGraphics::crop(int width, int height, double x, double y)
{
    // area() prefers _crop to the size, so the call below matters here for ending the trimming.
    _crop = { x, y, double(width), double(height) };
    return size(width, height);
}

Rectangle TextureGraphics::getBounds() const
{
    std::optional<Rectangle> bounds;
    for (const auto& layer : _layers) {
        const Rectangle area = layer->boundsWithEffects();
        // Empty layers are left out, lest their position stretch the bounds. A flat line still
        // counts, as one of its sides is above 0.
        if (area.width > 0 || area.height > 0)
            bounds = bounds ? bounds->joinedWith(area) : area;
    }
    return bounds.value_or(Rectangle());
}

Rectangle TextureGraphics::area() const
{
    const Rectangle bounds = getBounds();
    if (_trimmed) {
        // The bounds of curves are not exact.
        constexpr double ROUNDING = 1.0 / 64;
        // Rounds outwards to whole pixels, but ignores an excess below 1/64: a right edge at 20.01
        // gives 20, not 21.
        return Rectangle::between(std::floor(bounds.x + ROUNDING), std::floor(bounds.y + ROUNDING),
            std::ceil(bounds.right() - ROUNDING), std::ceil(bounds.bottom() - ROUNDING));
    }
    // A width or height of 0 stands for that of the bounds.
    return _crop.value_or(Rectangle { 0, 0, _width ? _width : bounds.width, _height ? _height : bounds.height });
}

Ref<Bitmap> TextureGraphics::toBitmapData() const
{
    constexpr double LONGEST = 8192;
    const Rectangle area = this->area();
    // A drawing without any area still gives a bitmap of 1 by 1, and neither side exceeds 8192.
    const auto length = [&](double size) { return toInt(std::clamp(size, 1.0, LONGEST)); };
    const int width = length(area.width), height = length(area.height);
    const auto canvas = makeSurface(width, height);
    for (const auto& layer : _layers)
        layer->paint(canvas, { area.x, area.y });

    // Cairo may hold back drawing until it is flushed, so this must come before the pixels are
    // read.
    cairo_surface_flush(canvas.get());
    auto bitmap = make<Bitmap>(width, height);
    const auto* data = cairo_image_surface_get_data(canvas.get());
    // In bytes, and possibly more than four for each pixel of the width, so rows are found by it.
    const int stride = cairo_image_surface_get_stride(canvas.get());
    for (int y = 0; y < height; ++y) {
        // For example, 0xff102030 becomes 0xff302010.
        const auto* row = reinterpret_cast<const std::uint32_t*>(data + y * stride);
        // Swaps red and blue.
        std::transform(row, row + width, bitmap->row(y),
            [](std::uint32_t pixel) { return (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff); });
    }
    return bitmap;
}

}
