/*
 * Draws a letter as a stack of coloured layers in one bitmap. For each layer, cover() copies the
 * outline, has widen() grow it if there is a rim, and lets FreeType render it as a map of coverage
 * bytes. drawLetter() then joins the areas of these maps, makes a picture of that size and blends
 * the layers into it in the order given, so that later ones lie on top.
 */
#include "runtime/text/LetterLayer.h"

#include <ft2build.h>
#include FT_GLYPH_H
#include FT_STROKER_H

#include <cmath>
#include <memory>

namespace runtime {

using Coverage = std::unique_ptr<FT_GlyphRec, decltype(&FT_Done_Glyph)>;

// FreeType counts in 64ths of a pixel. This rounds to the nearest one: 1.3 pixels give 83.7 before
// the floor, hence 83.
static FT_Pos toUnits(double pixels) { return FT_Pos(std::floor(pixels * 64 + 0.5)); }

// Moves the outline outwards by the width of the rim.
static void widen(FT_Glyph& glyph, FT_Library library, double rim)
{
    FT_Stroker pen = nullptr;
    // Anything but 0 is an error. The letter is then drawn without its rim.
    if (FT_Stroker_New(library, &pen))
        return;
    FT_Stroker_Set(pen, toUnits(rim), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    // Puts the outer border in place of the glyph and frees the old one, so the caller's pointer
    // has to change too.
    FT_Glyph_StrokeBorder(&glyph, pen, false, true);
    FT_Stroker_Done(pen);
}

// Returns null for a blank.
static Coverage cover(FT_GlyphSlot outline, Point shift, double rim)
{
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(outline, &glyph))
        return { nullptr, FT_Done_Glyph };
    if (rim > 0)
        widen(glyph, outline->library, rim);
    // FreeType's y axis points up, that of the layers down.
    FT_Vector origin { toUnits(shift.x), -toUnits(shift.y) };
    const bool failed = FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &origin, true);
    // Takes ownership only now, because a successful rendering frees the outline and stores a new
    // glyph in the pointer, while a failed one leaves the old glyph there.
    Coverage drawn(glyph, FT_Done_Glyph);
    if (failed || !reinterpret_cast<FT_BitmapGlyph>(glyph)->bitmap.rows)
        drawn.reset();
    return drawn;
}

// Scales all four channels by part / 255, rounded: 200 with a part of 128 gives 25727 / 255, which
// is 100. A part of at most 255 keeps a channel from spilling into the next.
static Pixel times(Pixel pixel, std::uint32_t part)
{
    const auto channel = [&](int bits) { return ((pixel >> bits & 255) * part + 127) / 255 << bits; };
    return channel(0) | channel(8) | channel(16) | channel(24);
}

DrawnLetter drawLetter(FT_GlyphSlot outline, const std::vector<LetterLayer>& layers, double pixels, double shift)
{
    struct Drawn {
        Coverage coverage;
        Rectangle area;
        Pixel color;
    };
    std::vector<Drawn> drawn;
    for (const LetterLayer& layer : layers) {
        auto coverage = cover(outline, { shift + layer.right * pixels, layer.down * pixels }, layer.rim * pixels);
        if (!coverage)
            continue;
        const auto& [root, left, top, bitmap] = *reinterpret_cast<FT_BitmapGlyph>(coverage.get());
        // `top` counts upwards from the baseline: a letter with top 10 and 12 rows reaches from y
        // -10 to y 2.
        const Rectangle area { double(left), -double(top), double(bitmap.width), double(bitmap.rows) };
        const auto alpha = std::uint32_t(layer.alpha * 255 + 0.5);
        drawn.push_back({ std::move(coverage), area, premultiplied(toPixel(layer.color, alpha)) });
    }
    if (drawn.empty())
        return {};

    Rectangle whole = drawn[0].area;
    for (const Drawn& layer : drawn)
        whole = whole.joinedWith(layer.area);
    auto picture = make<Bitmap>(int(whole.width), int(whole.height));
    for (const auto& [coverage, area, color] : drawn) {
        const FT_Bitmap& shape = reinterpret_cast<FT_BitmapGlyph>(coverage.get())->bitmap;
        for (int y = 0; y < int(area.height); ++y) {
            const std::uint8_t* from = shape.buffer + std::ptrdiff_t(y) * shape.pitch;
            Pixel* to = picture->row(int(area.y - whole.y) + y) + int(area.x - whole.x);
            for (int x = 0; x < int(area.width); ++x) {
                const Pixel above = times(color, from[x]);
                // Colours are premultiplied, so the sum stays within a channel: half covered white
                // (128) over opaque white leaves 127 of the lower one, together 255.
                to[x] = above + times(to[x], 255 - (above >> 24));
            }
        }
    }
    return { std::move(picture), { whole.x, whole.y } };
}

}
