/*
 * Paints boxes with round corners into small textures and stretches them to the size needed.
 * draw() makes a square just large enough for the corners, and the scale-9 grid stretches only its
 * middle pixel, so the corners keep their shape at larger sizes. A new style means a new texture,
 * while a new size doesn't.
 */
#include "core/windows/Plate.h"

#include "core/windows/UIContainer.h"

#include <cmath>

namespace core {

// Returns how much of the pixel around a point lies in the box.
static double coverage(Point point, const Rectangle& box, const Plate::Style& style)
{
    const double radius = point.y < box.y + box.height / 2 ? style.topRadius : style.bottomRadius;
    // Here x and y count from the centre of the nearest corner's circle, positive towards the
    // edge. From them follows the distance to the outline, negative inside. In a box 20 wide and
    // high with radius 5, the point (0.5, 10) gives x = 4.5, y = -5 and a distance of -0.5, so the
    // pixel is fully covered.
    const double x = std::abs(point.x - box.x - box.width / 2) - box.width / 2 + radius;
    const double y = std::abs(point.y - box.y - box.height / 2) - box.height / 2 + radius;
    const double outside = std::hypot(std::max(x, 0.0), std::max(y, 0.0)) + std::min(std::max(x, y), 0.0) - radius;
    return std::clamp(0.5 - outside, 0.0, 1.0);
}

static Pixel mixed(Pixel under, Pixel over, double part)
{
    Pixel result = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        // Treats all four bytes alike, alpha included. Adding 0.5 makes the cast round to the
        // nearest value: halfway from 0 to 255 is 127.5, which becomes 128.
        const double a = under >> shift & 255, b = over >> shift & 255;
        result |= Pixel(a + (b - a) * part + 0.5) << shift;
    }
    return result;
}

Ref<Texture> Plate::draw(const Style& style)
{
    double margin = 0;
    for (const Layer& layer : style.layers)
        margin = std::max({ margin, layer.top, layer.bottom });
    // The corner must hold the larger radius plus the widest free space of a layer. Radius 6 and a
    // lip of 4 give 10 + 1 = 11, so the side is 23 and pixel 11 is the middle.
    const int corner = int(std::ceil(std::max(style.topRadius, style.bottomRadius) + margin)) + 1;
    const int side = 2 * corner + 1;
    const auto bitmap = make<Bitmap>(side, side);
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            const Point middle { x + 0.5, y + 0.5 };
            Pixel& pixel = bitmap->row(y)[x];
            for (const Layer& layer : style.layers) {
                const Rectangle box { 0, layer.top, double(side), side - layer.top - layer.bottom };
                pixel = mixed(pixel, toPixel(layer.color, 255), coverage(middle, box, style));
            }
        }
    }
    return make<Texture>(bitmap);
}

static Rectangle middleOf(const Texture& texture)
{
    const double corner = (texture.width() - 1) / 2;
    return { corner, corner, 1, 1 };
}

Plate::Plate(Style style)
    : Picture(draw(style))
    , _style(std::move(style))
{
    setScale9Grid(middleOf(*texture()));
}

void Plate::setStyle(Style style)
{
    if (style == _style)
        return;
    // The new texture may differ in size from the old one, so the plate's size is read before the
    // change and restored at the end.
    const double width = this->width(), height = this->height();
    _style = std::move(style);
    setTexture(draw(_style));
    readjustSize();
    setScale9Grid(middleOf(*texture()));
    setSize(width, height);
}

// Makes a colour lighter (up to 1) or darker (down to -1).
static Color lit(Color color, double light)
{
    Color result = 0;
    for (int shift = 0; shift < 24; shift += 8) {
        const double part = color >> shift & 255;
        // Moves each channel part of the way to 255 or to 0: 100 becomes 162 with a light of 0.4,
        // and 50 with -0.5.
        result |= Color(light > 0 ? part + (255 - part) * light : part * (1 + light)) << shift;
    }
    return result;
}

std::vector<Plate::Layer> Plate::buttonLayers(Color face, bool down)
{
    const double lip = UIContainer::u(4), edge = UIContainer::u(2);
    if (down)
        return { { lit(face, -0.18) }, { lit(face, -0.06), lip } };
    // Each layer leaves a strip of the ones beneath uncovered: the dark one shows below as the
    // lip, the light one above as the edge.
    return { { lit(face, -0.18) }, { lit(face, 0.4), 0, lip }, { face, edge, lip } };
}

std::vector<Plate::Layer> Plate::inputLayers(Color face)
{
    const double edge = UIContainer::u(2);
    return { { lit(face, 0.6) }, { lit(face, -0.3), 0, edge }, { face, edge, edge } };
}

}
