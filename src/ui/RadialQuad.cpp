/*
 * Draws a sector of a rectangle as triangles that share its center. Each triangle covers up to an
 * eighth of a turn, and its outer points lie on the edge of the rectangle.
 */
#include "ui/RadialQuad.h"

#include "core/MathUtils.h"

namespace ui {

RadialQuad::RadialQuad(double width, double height, Color color, double startAngle)
    : RadialQuad(nullptr, width, height, startAngle)
{
    setColor(color);
}

RadialQuad::RadialQuad(Ref<Texture> texture, double width, double height, double startAngle)
    : Mesh(std::move(texture))
    , rect { 0, 0, width, height }
    , center { width / 2, height / 2 }
    , _startAngle(startAngle)
{
    build();
}

void RadialQuad::setAngle(double angle)
{
    if (_angle == angle)
        return;
    _angle = angle;
    build();
}

void RadialQuad::build()
{
    std::vector<Vertex> vertices { vertexAt(center) };
    std::vector<int> corners;
    const double end = std::min(_angle, 8 * PI4);
    // An angle of 2.5 eighths gives three triangles, the last half as wide. An angle of 0 or less
    // gives none.
    for (int step = 0; step * PI4 < end; ++step) {
        const double from = step * PI4, to = std::min(from + PI4, end);
        const int next = int(vertices.size());
        vertices.push_back(vertexAt(pointOnBounds(to + _startAngle)));
        vertices.push_back(vertexAt(pointOnBounds(from + _startAngle)));
        corners.insert(corners.end(), { 0, next, next + 1 });
    }
    setTriangles(std::move(vertices), std::move(corners));
}

Point RadialQuad::pointOnBounds(double angle) const
{
    const Point point = normalizedPoint(angle);
    return { rect.x + (point.x + 1) * rect.width / 2, rect.y + (point.y + 1) * rect.height / 2 };
}

Point RadialQuad::normalizedPoint(double angle)
{
    const double turned = MathUtils::mod(angle, 8 * PI4);
    // The remainder covers a quotient that rounds up to 8.
    const int octant = int(turned / PI4) % 8;
    const double rest = turned - octant * PI4;
    // Odd octants are measured back from the next axis, so t stays between 0 and 1. For 67.5
    // degrees, octant 1, t is tan(22.5°), about 0.41, and the point { 0.41, 1 }.
    const double t = std::tan(octant % 2 ? PI4 - rest : rest);
    const Point points[] { { 1, t }, { t, 1 }, { -t, 1 }, { -1, t }, { -1, -t }, { -t, -1 }, { t, -1 }, { 1, -t } };
    return points[octant];
}

}
