#pragma once

#include "runtime/Geometry.h"

#include <vector>

namespace runtime {

// A smooth way from a start through each of the points, at an even pace.
class Curve {
public:
    Curve() = default;
    Curve(Point start, const std::vector<Point>& points);

    // The place after this part of the way; beyond either end it goes straight on.
    Point at(double part) const;

private:
    struct Knot {
        double part;
        Point point;
        Point speed;
    };
    std::vector<Knot> _knots;
};

}
