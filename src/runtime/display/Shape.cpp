/*
 * Records fillings and lines as Cairo paths and paints them later. Each filling or outline becomes
 * a part, whose context only holds its path; drawing adds to the present filling and the present
 * outline at once. paint() replays the parts in order on an image of its own, runs the effects
 * over it one after the other, cuts it by the mask and only then blends it onto the canvas.
 */
#include "runtime/display/Shape.h"

#include "runtime/Numbers.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace runtime {

CairoSurface makeSurface(int width, int height)
{
    return { cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy };
}

CairoContext drawOn(const CairoSurface& surface) { return { cairo_create(surface.get()), cairo_destroy }; }

// The colour has red in its third byte, green in the second and blue in the lowest: 0xff8000 gives
// 1, 128 / 255 and 0.
CairoPaint plainPaint(Color color, double alpha)
{
    const auto part = [&](int shift) { return (color >> shift & 255) / 255.0; };
    return { cairo_pattern_create_rgba(part(16), part(8), part(0), alpha), cairo_pattern_destroy };
}

static void style(cairo_t* context, const Shape::Line& line)
{
    cairo_set_antialias(context, CAIRO_ANTIALIAS_BEST);
    cairo_set_fill_rule(context, CAIRO_FILL_RULE_EVEN_ODD);
    cairo_set_line_width(context, line.thickness);
    cairo_set_line_cap(context, line.caps);
    cairo_set_line_join(context, line.joints);
    cairo_set_miter_limit(context, line.miterLimit);
}

std::size_t Shape::add(CairoPaint paint, const Line& line)
{
    // Nothing is painted on this tiny surface, and Cairo's extents don't depend on its size. The
    // context keeps its own reference to it.
    auto path = drawOn(makeSurface(1, 1));
    // The stroke extents that bounds() asks for depend on these settings.
    style(path.get(), line);
    _parts.push_back({ std::move(path), std::move(paint), line });
    return _parts.size() - 1;
}

void Shape::fill(CairoPaint paint)
{
    _filled = add(std::move(paint), {});
    // Makes the next drawing begin a new outline behind this filling in _parts. The former outline
    // would be painted before the filling and be covered by it.
    _lined = NONE;
}

void Shape::lineStyle(std::optional<Line> line, CairoPaint paint)
{
    _line = line;
    _linePaint = std::move(paint);
    // A part keeps the style it was begun with, so a new style needs a new part. The filling goes
    // on.
    _lined = NONE;
}

// Starts an outline, which is drawn above the filling that it surrounds.
void Shape::startLine()
{
    if (!_line || _lined != NONE)
        return;
    _lined = add(_linePaint, *_line);
    _start = _pen;
}

void Shape::move(Point to)
{
    _pen = _start = to;
    draw([&](cairo_t* path) { cairo_move_to(path, to.x, to.y); });
}

void Shape::line(Point to)
{
    draw([&](cairo_t* path) {
        // An outline that begins in the middle of a drawing has no point yet, so it starts at the
        // pen. That is why _pen changes only after drawing.
        if (!cairo_has_current_point(path))
            cairo_move_to(path, _pen.x, _pen.y);
        cairo_line_to(path, to.x, to.y);
    });
    // A closed outline has a corner where it began.
    if (_lined != NONE && to == _start && to != _pen)
        cairo_close_path(_parts[_lined].path.get());
    _pen = to;
}

Rectangle Shape::bounds() const
{
    std::optional<Rectangle> bounds;
    for (const Part& part : _parts) {
        double left, top, right, bottom;
        (part.line.thickness ? cairo_stroke_extents : cairo_fill_extents)(
            part.path.get(), &left, &top, &right, &bottom);
        const auto area = Rectangle::between(left, top, right, bottom);
        // An empty path has extents of zeros, which would pull the origin into the bounds. A
        // straight line with one side of zero still counts.
        if (area.width > 0 || area.height > 0)
            bounds = bounds ? bounds->joinedWith(area) : area;
    }
    return bounds.value_or(Rectangle());
}

Rectangle Shape::boundsWithEffects() const
{
    const Rectangle plain = bounds();
    Rectangle whole = plain;
    for (const Effect& effect : effects) {
        // Each blur pass spreads the shape by up to half a box on each side: a box of 5 and a
        // quality of 2 add 2 * 3 = 6 pixels.
        const double x = effect.quality * std::ceil(effect.x / 2), y = effect.quality * std::ceil(effect.y / 2);
        whole = whole.joinedWith({ plain.x + effect.offset.x - x, plain.y + effect.offset.y - y, plain.width + 2 * x,
            plain.height + 2 * y });
    }
    return plain.width > 0 && plain.height > 0 ? whole : plain;
}

void Shape::paintParts(cairo_t* onto) const
{
    if (background) {
        const Rectangle area = bounds();
        cairo_set_source(onto, plainPaint(*background, 1).get());
        cairo_rectangle(onto, area.x, area.y, area.width, area.height);
        cairo_fill(onto);
    }
    for (const Part& part : _parts) {
        // The copy has the shape's own coordinates. Appending it applies the offset and rotation
        // that paint() has set on the target.
        const std::unique_ptr<cairo_path_t, decltype(&cairo_path_destroy)> path(
            cairo_copy_path(part.path.get()), cairo_path_destroy);
        cairo_append_path(onto, path.get());
        cairo_set_source(onto, part.paint.get());
        style(onto, part.line);
        (part.line.thickness ? cairo_stroke : cairo_fill)(onto);
    }
}

// Makes each pixel of a row or a column the mean of a box around it.
static void blurLine(std::uint8_t* pixels, int count, int step, int box)
{
    // A box of one pixel would change nothing.
    if (box < 2)
        return;
    // sums[i] is the total of the first i values, so a mean takes one subtraction however wide the
    // box is. It also keeps the old values while the pixels are overwritten.
    std::vector<int> sums(std::size_t(count) + 1);
    for (int part = 0; part < 4; ++part) {
        for (int i = 0; i < count; ++i)
            sums[std::size_t(i) + 1] = sums[std::size_t(i)] + pixels[i * step + part];
        for (int i = 0; i < count; ++i) {
            // For pixel 10 and a box of 4, this covers pixels 8 to 11. At pixel 0 only two pixels
            // are left, but the sum is still divided by 4, as if all beyond the edge were
            // transparent.
            const int first = std::max(i - box / 2, 0), end = std::min(i - box / 2 + box, count);
            pixels[i * step + part] = std::uint8_t((sums[std::size_t(end)] - sums[std::size_t(first)]) / box);
        }
    }
}

static void blur(const CairoSurface& image, const Shape::Effect& effect)
{
    // Cairo requires a flush before its pixels are accessed directly, and the mark as dirty after
    // they were changed.
    cairo_surface_flush(image.get());
    std::uint8_t* pixels = cairo_image_surface_get_data(image.get());
    const int width = cairo_image_surface_get_width(image.get()), height = cairo_image_surface_get_height(image.get());
    const int stride = cairo_image_surface_get_stride(image.get());
    // Rows and then columns give the mean of a whole rectangle. More passes bring the result
    // closer to a smooth bell curve.
    for (int pass = 0; pass < effect.quality; ++pass) {
        for (int y = 0; y < height; ++y)
            blurLine(pixels + y * stride, width, 4, int(effect.x));
        for (int x = 0; x < width; ++x)
            blurLine(pixels + x * 4, height, stride, int(effect.y));
    }
    cairo_surface_mark_dirty(image.get());
}

static void combine(const CairoSurface& image, const CairoSurface& with, cairo_operator_t way)
{
    const auto context = drawOn(image);
    cairo_set_operator(context.get(), way);
    cairo_set_source_surface(context.get(), with.get(), 0, 0);
    cairo_paint(context.get());
}

static CairoSurface makeLike(const CairoSurface& image)
{
    return makeSurface(cairo_image_surface_get_width(image.get()), cairo_image_surface_get_height(image.get()));
}

static Pixel recolored(Pixel pixel, const ColorMatrix& colors)
{
    constexpr int SHIFTS[] { 16, 8, 0, 24 }; // where Cairo has red, green, blue and alpha
    // The matrix is meant for plain colours, but Cairo stores them multiplied by alpha, so that is
    // undone here and done again at the end.
    const Pixel former = divided(pixel);
    Pixel next = 0;
    for (std::size_t part = 0; part < 4; ++part) {
        const auto& row = colors.rows[part];
        // The fifth number of a row is added on a scale where 1 is full: a red of 100 with a
        // factor of 1 and 0.2 in the fifth place becomes 100 + 51 = 151.
        double sum = row[4] * 255;
        for (std::size_t from = 0; from < 4; ++from)
            sum += row[from] * (former >> SHIFTS[from] & 255);
        next |= Pixel(toInt(std::clamp(nearest(sum), 0.0, 255.0))) << SHIFTS[part];
    }
    return premultiplied(next);
}

static void recolor(const CairoSurface& image, const ColorMatrix& colors)
{
    cairo_surface_flush(image.get());
    const int width = cairo_image_surface_get_width(image.get()), height = cairo_image_surface_get_height(image.get());
    std::uint8_t* row = cairo_image_surface_get_data(image.get());
    for (int y = 0; y < height; ++y, row += cairo_image_surface_get_stride(image.get())) {
        auto* const pixels = reinterpret_cast<Pixel*>(row);
        std::transform(pixels, pixels + width, pixels, [&](Pixel pixel) { return recolored(pixel, colors); });
    }
    cairo_surface_mark_dirty(image.get());
}

static void apply(const Shape::Effect& effect, const CairoSurface& image)
{
    // A colour matrix takes precedence over the blur and the shadow.
    if (effect.colors)
        return recolor(image, *effect.colors);
    if (!effect.color)
        return blur(image, effect);
    const auto shadow = makeLike(image);
    const auto context = drawOn(shadow);
    cairo_set_source(context.get(), plainPaint(*effect.color, effect.alpha).get());
    // Uses only the alpha of the image, so the shadow is a silhouette in one colour. It is blurred
    // apart and put beneath the image, which stays sharp.
    cairo_mask_surface(context.get(), image.get(), effect.offset.x, effect.offset.y);
    blur(shadow, effect);
    combine(image, shadow, CAIRO_OPERATOR_DEST_OVER);
}

void Shape::paint(const CairoSurface& canvas, Point corner) const
{
    // With an image of its own, the effects and the mask can't touch what is already on the
    // canvas.
    const auto image = makeLike(canvas);
    const auto onto = drawOn(image);
    // Cairo applies the last transformation to the points first, so the shape is rotated about its
    // origin and then moved. With an offset of 100 and a corner of 90, that origin lands on pixel
    // 10.
    cairo_translate(onto.get(), offset.x - corner.x, offset.y - corner.y);
    cairo_rotate(onto.get(), rotation);
    paintParts(onto.get());
    for (const Effect& effect : effects)
        apply(effect, image);
    if (mask) {
        const auto shape = makeLike(canvas);
        // The same corner keeps the mask aligned with the shape. The mask goes through all of
        // paint(), so its own effects and mask count as well.
        mask->paint(shape, corner);
        combine(image, shape, CAIRO_OPERATOR_DEST_IN);
    }
    // The value of blend is the index, so the order here must follow that of Blend.
    constexpr std::array WAYS { CAIRO_OPERATOR_OVER, CAIRO_OPERATOR_SOURCE, CAIRO_OPERATOR_SCREEN,
        CAIRO_OPERATOR_DEST_OUT };
    combine(canvas, image, WAYS[std::size_t(blend)]);
}

}
