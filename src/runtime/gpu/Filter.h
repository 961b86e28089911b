#pragma once

#include "runtime/gpu/Painter.h"

namespace runtime {

// Changes how an object looks, together with everything in it.
class Filter : public Object {
public:
    // Draws an object with this look, with which it covers these bounds, in pixels. The function `object` draws it
    // without the filter, with the look that it is given.
    virtual void draw(
        Painter& painter, const Rectangle& bounds, const Look& look, const std::function<void(const Look&)>& object)
        = 0;
};

class ColorFilter : public Filter {
public:
    explicit ColorFilter(const ColorMatrix& colors)
        : _colors(colors)
    {
    }
    void draw(Painter& painter, const Rectangle& bounds, const Look& look,
        const std::function<void(const Look&)>& object) override;

private:
    ColorMatrix _colors;
};

// Draws the object blurred, or sharp with a blurred shadow beneath it. Lengths are the object's own points; a
// blur is twice the standard deviation.
class BlurFilter : public Filter {
public:
    BlurFilter(double x, double y)
        : _x(x)
        , _y(y)
    {
    }
    void draw(Painter& painter, const Rectangle& bounds, const Look& look,
        const std::function<void(const Look&)>& object) override;

protected:
    struct Shadow {
        Point offset;
        Color color;
        double alpha;
        double strength; // multiplies the alpha of the blurred shape, which is then at most 1
    };
    BlurFilter(double blur, const Shadow& shadow)
        : _x(blur)
        , _y(blur)
        , _shadow(shadow)
    {
    }

private:
    double _x;
    double _y;
    std::optional<Shadow> _shadow;
    Ref<Canvas> _object; // both canvases are used again for each frame
    Ref<Canvas> _blurred;
};

struct ShadowFilter : BlurFilter {
    // The angle in radians, clockwise from the right.
    explicit ShadowFilter(
        double distance = 4, double angle = M_PI / 4, Color color = 0, double alpha = 1, double blur = 4)
        : BlurFilter(blur, { { distance * std::cos(angle), distance * std::sin(angle) }, color, alpha, 1 })
    {
    }
};

struct GlowFilter : BlurFilter {
    explicit GlowFilter(Color color, double alpha = 1, double blur = 6, double strength = 2)
        : BlurFilter(blur, { {}, color, alpha, strength })
    {
    }
};

}
