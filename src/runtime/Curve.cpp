/*
 * Builds a piecewise cubic curve and evaluates it. The constructor gives each knot its share of
 * the straight-line length and a speed, and at() blends the two knots around the requested part.
 */
#include "runtime/Curve.h"

namespace runtime {

static Point operator*(Point point, double factor) { return { point.x * factor, point.y * factor }; }

Curve::Curve(Point start, const std::vector<Point>& points)
    : _knots { { 0, start, {} } }
{
    double length = 0;
    for (const Point& point : points) {
        const Point step = point - _knots.back().point;
        // Skips repeated points, between which there is no way to go.
        if (step == Point {})
            continue;
        length += std::hypot(step.x, step.y);
        _knots.push_back({ length, point, {} });
    }
    // Turns lengths into parts from 0 to 1. The minimum avoids a division by 0 when there is only
    // one knot.
    for (auto& knot : _knots)
        knot.part /= std::max(length, 1e-9);
    // At each point, the curve runs parallel to the line between the neighbouring points.
    for (std::size_t i = 0; i < _knots.size() && _knots.size() > 1; ++i) {
        const Knot &before = _knots[i ? i - 1 : 0], &behind = _knots[std::min(i + 1, _knots.size() - 1)];
        _knots[i].speed = (behind.point - before.point) * (1 / (behind.part - before.part));
    }
}

Point Curve::at(double part) const
{
    const Knot &first = _knots.front(), &last = _knots.back();
    if (part <= 0)
        return first.point + first.speed * part;
    if (part >= 1)
        return last.point + last.speed * (part - 1);
    const auto next = std::ranges::lower_bound(_knots, part, {}, &Knot::part);
    // Reached with a single knot, which has no neighbour to blend with.
    if (next == _knots.begin() || next == _knots.end())
        return last.point;
    const Knot &from = next[-1], &to = *next;
    // Speeds are per whole curve, so span scales them to this piece. Halfway, both points weigh
    // 1/2 and the speeds span/8 and -span/8.
    const double span = to.part - from.part, t = (part - from.part) / span, rest = 1 - t;
    return from.point * ((1 + 2 * t) * rest * rest) + from.speed * (span * t * rest * rest)
        + to.point * (t * t * (3 - 2 * t)) - to.speed * (span * t * t * rest);
}

}
