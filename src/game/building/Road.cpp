/*
 * Works out the shape of a road and how roads join. The constructor measures a straight line, and
 * bend() replaces its length by that of the arc. initConnexions() then sorts the neighbours by the
 * end they meet, lock() takes a road out of their choices, and changesTo() searches the rest. at()
 * and shows() turn a car's progress into a place and its visibility.
 */
#include "game/building/Road.h"

#include <numbers>

namespace game {

Road::Road(Point start, Point end, bool oneWay_, double curve_, double hide, double show)
    : x0(start.x)
    , y0(start.y)
    , xf(end.x)
    , yf(end.y)
    , oneWay(oneWay_)
    , curve(curve_)
    , hidePoint(hide)
    , showPoint(show)
    , length(std::hypot(xf - x0, yf - y0))
    , angle(std::atan2(yf - y0, xf - x0))
{
    if (curve != 0)
        bend();
}

void Road::bend()
{
    // A straight distance of 100 with a curve of pi/2 gives a radius of 70.7 and an arc of 111.
    // For a right turn, curve and radius are both negative, so the length stays positive.
    _radius = length / 2 / std::sin(curve / 2);
    const double away = _radius * std::cos(curve / 2), across = angle - std::numbers::pi / 2;
    _centre = { (x0 + xf) / 2 + away * std::cos(across), (y0 + yf) / 2 + away * std::sin(across) };
    // Dividing by the signed radius makes at() begin at the start of the road for turns to either
    // side.
    _angle0 = std::atan2((y0 - _centre.y) / _radius, (x0 - _centre.x) / _radius);
    length = _radius * curve;
}

void Road::initConnexions(std::vector<Road>& roads)
{
    // Emptied first, so a second call doesn't list roads twice.
    connexions0 = connexionsf = {};
    const auto connect = [](Connexions& connexions, Road& road, bool allowed) {
        connexions.all.push_back(&road);
        if (allowed)
            connexions.allowed.push_back(&road);
    };
    for (Road& road : roads) {
        // A road that touches both ends is listed at the start alone, because the second test is
        // skipped.
        if (&road == this)
            continue;
        // Cars can't leave a one-way road at its start.
        if (road.startsAt(start()) || road.end() == start())
            connect(connexions0, road, !oneWay && road.canBeEnteredAt(start()));
        else if (road.startsAt(end()) || road.end() == end())
            connect(connexionsf, road, road.canBeEnteredAt(end()));
    }
}

void Road::lock()
{
    // Changes the neighbours' lists, not this road's own, so cars already on it can still drive
    // off.
    for (const auto* connexions : { &connexions0, &connexionsf }) {
        for (Road* road : connexions->all) {
            std::erase(road->connexions0.allowed, this);
            std::erase(road->connexionsf.allowed, this);
        }
    }
}

int Road::changesTo(const Road& dest, bool reverse, int most) const
{
    if (this == &dest)
        return 0;
    // Visits every road once in each direction, in order of the number of changes.
    std::vector<std::pair<const Road*, bool>> reached { { this, reverse } };
    std::size_t next = 0;
    for (int changes = 1; changes <= most; ++changes) {
        // `level` is fixed before the loop adds roads, so one pass covers exactly those reached
        // with one change less.
        for (const std::size_t level = reached.size(); next < level; ++next) {
            // Copied, not referenced, because push_back() below may move the elements.
            const auto [road, backwards] = reached[next];
            for (const Road* turn : road->ahead(backwards).allowed) {
                if (turn == &dest)
                    return changes;
                const std::pair way(turn, road->reverseOn(*turn, backwards));
                if (std::ranges::find(reached, way) == reached.end())
                    reached.push_back(way);
            }
        }
    }
    return most;
}

bool Road::following(const Road& other) const { return start() == other.end() || end() == other.start(); }

Road::Place Road::at(double progress, bool reverse) const
{
    const double part = reverse ? 1 - progress : progress, turned = reverse ? std::numbers::pi : 0;
    if (curve == 0)
        return { { x0 + (xf - x0) * part, y0 + (yf - y0) * part }, angle + turned };
    // The angle falls along the arc, so the heading is a quarter turn less than the direction from
    // the centre.
    const double along = _angle0 - curve * part;
    return { { _centre.x + _radius * std::cos(along), _centre.y + _radius * std::sin(along) },
        along - std::numbers::pi / 2 + turned };
}

bool Road::shows(double progress, bool reverse) const
{
    const double part = reverse ? 1 - progress : progress;
    // Comparisons with NaN are false, so roads without hidden part come out as visible through the
    // negation.
    return !(part >= hidePoint && part <= showPoint);
}

}
