#pragma once

#include "runtime/display/Mesh.h"
#include "ui/Forward.h"

#include <numbers>

namespace ui {

// A rectangle of which only a sector is filled, clockwise from a start angle. Angles are in radians and grow clockwise:
// 0 points to the right, and the default start down.
class RadialQuad : public Mesh {
public:
    static constexpr double PI4 = std::numbers::pi / 4;

    RadialQuad(double width, double height, Color color = 0xffffff, double startAngle = 2 * PI4);

    // The whole rectangle, and the point from which the sector spreads, at first its middle. Changes take effect with
    // the next change of the angle.
    Rectangle rect;
    Point center;

    // The sector's part of a full turn, from 0 to 1.
    double ratio() const { return _angle / (8 * PI4); }
    void setRatio(double ratio) { setAngle(ratio > 0 ? std::min(ratio, 1.0) * 8 * PI4 : 0); }
    double angle() const { return _angle; } // from the start to the end of the sector
    void setAngle(double angle);
    double startAngle() const { return _startAngle; }

    // Returns the point of the border at this angle. In a rectangle that isn't square, angles are stretched with it:
    // PI4 always leads to a corner.
    Point pointOnBounds(double angle) const;
    // Returns the point at this angle on the border of the square from -1 to 1.
    static Point normalizedPoint(double angle);

    // The bounds of the whole rectangle, regardless of how much is filled.
    Rectangle boundsThrough(const Matrix& matrix) const override { return matrix.around(rect); }

protected:
    RadialQuad(Ref<Texture> texture, double width, double height, double startAngle);

private:
    void build();
    Vertex vertexAt(Point place) const
    {
        return { place, { (place.x - rect.x) / rect.width, (place.y - rect.y) / rect.height } };
    }

    double _startAngle;
    double _angle = 0;
};

}
