#pragma once

#include "runtime/Color.h"
#include "runtime/Geometry.h"
#include "runtime/gpu/Blend.h"
#include "runtime/gpu/ColorMatrix.h"

#include <cairo.h>

#include <memory>
#include <optional>
#include <vector>

namespace runtime {

using CairoContext = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;
using CairoSurface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using CairoPaint = std::shared_ptr<cairo_pattern_t>;

CairoSurface makeSurface(int width, int height);
CairoContext drawOn(const CairoSurface& surface);
CairoPaint plainPaint(Color color, double alpha);

// A layer or a mask of TextureGraphics: fillings and lines, drawn in the order in which they were begun.
class Shape {
public:
    struct Effect {
        double x; // width of the box that blurs, in pixels
        double y; // height of that box
        int quality; // how many times to blur
        // Only for a shadow or glow. Without a color, the shape itself is blurred.
        std::optional<Color> color;
        double alpha = 1;
        Point offset;
        // Changes the colours of the shape, instead of all the above.
        std::optional<ColorMatrix> colors {};
    };
    struct Line {
        double thickness = 0;
        cairo_line_cap_t caps = CAIRO_LINE_CAP_ROUND;
        cairo_line_join_t joints = CAIRO_LINE_JOIN_ROUND;
        double miterLimit = 3;
    };

    // Starts a filling of all that is drawn up to end() or the next fill(), by the even-odd rule.
    void fill(CairoPaint paint);
    // Ends the filling. What is drawn later still gets an outline.
    void end() { _filled = _lined = NONE; }
    // Sets the outline of what is drawn from now on; null for none.
    void lineStyle(std::optional<Line> line, CairoPaint paint);

    void move(Point to);
    void line(Point to);
    // Adds to the path of the filling and to that of the outline.
    template <class F> void draw(const F& path)
    {
        startLine();
        for (const std::size_t part : { _filled, _lined }) {
            if (part != NONE)
                path(_parts[part].path.get());
        }
    }

    // Return the bounds before the rotation and the offset.
    Rectangle bounds() const;
    Rectangle boundsWithEffects() const;
    // Paints the shape onto a canvas, with all the settings below. `corner` is the point of the whole drawing that lies
    // at the canvas's top left corner.
    void paint(const CairoSurface& canvas, Point corner) const;

    Blend blend = Blend::Normal;
    double rotation = 0; // about (0, 0), clockwise in radians
    Point offset; // moves the shape after the rotation
    std::optional<Color> background; // fills the bounds behind the shape
    std::vector<Effect> effects;
    // The shape shows only where the mask is drawn, with the mask's own rotation and offset. Null shows all of it.
    std::shared_ptr<Shape> mask;

private:
    struct Part {
        CairoContext path; // the context that holds the path
        CairoPaint paint;
        Line line; // without a thickness, this is a filling
    };

    std::size_t add(CairoPaint paint, const Line& line);
    void startLine();
    void paintParts(cairo_t* onto) const; // the background, fillings and lines, without effects and mask

    static constexpr std::size_t NONE = -1;

    std::vector<Part> _parts;
    std::size_t _filled = NONE; // the present filling and outline, as positions in _parts
    std::size_t _lined = NONE;
    std::optional<Line> _line; // null if shapes get no outline
    CairoPaint _linePaint;
    Point _pen;
    Point _start; // of the present outline
};

}
