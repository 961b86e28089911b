#pragma once

#include "runtime/Geometry.h"

#include <vector>

namespace runtime {

// A smooth curve from a start through each of the points, at a nearly even speed.
class Curve {
public:
    Curve() = default; // has no points, so at() must not be called
    Curve(Point start, const std::vector<Point>& points);

    // Returns the point at a part of the curve, from 0 to 1. Beyond both ends the curve goes straight on.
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
