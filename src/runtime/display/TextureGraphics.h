#pragma once

#include "runtime/gpu/Blend.h"
#include "runtime/gpu/ColorMatrix.h"
#include "runtime/gpu/Texture.h"

#include <memory>
#include <numbers>
#include <optional>

namespace runtime {

class Shape;

struct RadialGradient {
    enum class Spread : std::uint8_t { Pad, Reflect, Repeat };
    enum class Mix : std::uint8_t { Rgb, LinearRgb }; // the latter mixes colours as light mixes

    double rotation = 0; // about the middle of its area
    Matrix matrix {}; // changes the turned ellipse further, such as to skew it
    Spread spreadMethod = Spread::Pad; // how the colours go on beyond the edge
    Mix interpolationMethod = Mix::Rgb;
    double focalPointRatio = 0; // where the first colour is: from -1, at the left edge, to 1, at the right one
};

// How lines end, and how they meet at corners.
struct LineEnds {
    enum class Caps : std::uint8_t { None, Round, Square };
    enum class Joints : std::uint8_t { Miter, Round, Bevel };

    Caps caps = Caps::Round;
    Joints joints = Joints::Round;
    double miterLimit = 3; // a corner that would be longer than so many thicknesses is cut off
};

// Draws shapes on stacked layers and makes a texture of them:
// TextureGraphics::create().fill(0xff0000).circle(10).end().toTexture(). Angles are clockwise, and in radians except
// for shadow().
class TextureGraphics {
public:
    static TextureGraphics create() { return {}; }

    // Starts a new layer above the others.
    TextureGraphics& layer();
    // Starts the mask of the layer, which then shows only where the mask is drawn. All that follows belongs to the
    // mask, until layer().
    TextureGraphics& mask();

    // These apply to the present layer or mask. filter() changes its colours. A blur takes the width and height of a
    // box, and how many times to apply it; sizes below 2 don't blur. Without `blur`, a shadow is blurred by its
    // distance.
    TextureGraphics& filter(const ColorMatrix& colors);
    TextureGraphics& blur(double x = 1, std::optional<double> y = {}, int quality = 1);
    TextureGraphics& shadow(
        double distance = 4, double degrees = 45, Color color = 0, double alpha = 1, std::optional<double> blur = {});
    TextureGraphics& glow(double blurX = 6, std::optional<double> blurY = {}, Color color = 0, double alpha = 1);
    TextureGraphics& blend(Blend mode);
    // The layer erases those beneath it.
    TextureGraphics& erase() { return blend(Blend::Erase); }
    // Fills the bounds of the layer behind its shapes.
    TextureGraphics& background(Color color = 0xffffff);
    // Turn the layer about its origin and then move it, in whatever order they are called. The mask stays. A further
    // rotate() replaces the last one, while distances add up.
    TextureGraphics& rotate(double radians);
    TextureGraphics& translate(double dx, double dy);

    // Starts a filling of all shapes up to end(). Where two of them overlap, it is empty.
    TextureGraphics& fill(Color color = 0xffffff, double alpha = 1);
    struct Stop {
        Color color;
        double alpha;
        double ratio; // from 0, in the middle, to 1
    };
    // Starts a filling whose colours change from the middle to the edge of the ellipse in this area.
    TextureGraphics& radialGradient(
        const std::vector<Stop>& stops, const Rectangle& area, const RadialGradient& gradient = {});
    TextureGraphics& end();
    // Sets the outline of the shapes that follow in this layer, even after end(). Without a thickness they have none.
    TextureGraphics& lineStyle(
        std::optional<double> thickness = {}, Color color = 0, double alpha = 1, const LineEnds& ends = {});

    TextureGraphics& move(double x, double y);
    TextureGraphics& line(double x, double y);
    // Draws a line from the present position to the first point, and on to each of the others.
    TextureGraphics& lines(const std::vector<Point>& points);
    // The corners are quarters of an ellipse of this width and height.
    TextureGraphics& rect(double width, double height, double x = 0, double y = 0, double cornerWidth = 0,
        std::optional<double> cornerHeight = {});
    // Without x and y, the centre is at (radius, radius).
    TextureGraphics& circle(double radius, std::optional<double> x = {}, std::optional<double> y = {});
    TextureGraphics& ellipse(
        double radiusX, double radiusY, std::optional<double> x = {}, std::optional<double> y = {});
    // Points along a circle from one angle to another, a step apart. Full turns are taken off both angles, except from
    // an end of exactly 2 pi. After that, nothing is drawn unless the end is above the start, or below it if
    // counterClockwise.
    struct Arc {
        double start = 0;
        double end = 2 * std::numbers::pi;
        bool counterClockwise = false;
        double step = 0.01;
        bool onlyLine = false; // continues the present line
    };
    // Without x and y, the centre is at (radius, radius).
    TextureGraphics& arc(double radius, const Arc& arc, std::optional<double> x = {}, std::optional<double> y = {});
    // Draws a polygon whose sides have this length. x and y are its centre, and the first corner is on the right.
    TextureGraphics& polygon(int sides, double length, double x = 0, double y = 0);
    // Draws an arrow to the right. The length includes the tip, and x and y are the middle of its tail.
    TextureGraphics& arrow(
        double length, double thickness, double tipLength, double tipWidth, double x = 0, double y = 0);

    // These set what the texture shows: getBounds(), which is the default; with trim(false) an area as large as that,
    // but at the origin; an area of the given size at the origin; or the given area. After crop(), size() and
    // trim(false) still show the cropped area.
    TextureGraphics& trim(bool trimmed = true);
    TextureGraphics& size(int width, int height);
    TextureGraphics& crop(int width, int height, double x = 0, double y = 0);

    // Returns the bounds of all layers with their effects, but without rotate() and translate().
    Rectangle getBounds() const;
    Ref<Bitmap> toBitmapData() const;
    Ref<Texture> toTexture() const { return make<Texture>(toBitmapData()); }

private:
    TextureGraphics();
    Rectangle area() const;

    std::vector<std::shared_ptr<Shape>> _layers;
    std::shared_ptr<Shape> _shape; // the present layer or mask
    bool _trimmed = true;
    std::optional<Rectangle> _crop;
    int _width = 0;
    int _height = 0;
};

}
