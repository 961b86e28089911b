#pragma once

#include "game/Forward.h"
#include "runtime/Geometry.h"

#include <vector>

namespace game {

class Car;

// A street of the map between two intersections, straight or an arc. Lengths are in pixels of the map, angles in
// radians. Positions on the road go from 0 at its start to 1 at its end. `reverse` means a car that drives towards the
// start.
class Road {
public:
    Road(Point start, Point end, bool oneWay_ = false, double curve_ = 0, double hide = NAN, double show = NAN);

    double x0;
    double y0;
    double xf;
    double yf;
    bool oneWay;
    double curve; // angle by which the road turns left; 0 for a straight road
    // Cars are hidden between these positions. NaN if they always show.
    double hidePoint;
    double showPoint;
    double length;
    double angle; // direction from the start straight to the end

    // The other roads at one end of this road.
    struct Connexions {
        std::vector<Road*> all;
        std::vector<Road*> allowed; // roads that cars may enter
    };
    Connexions connexions0; // roads at the start
    Connexions connexionsf; // roads at the end
    // Returns the roads in front of a car.
    const Connexions& ahead(bool reverse) const { return reverse ? connexions0 : connexionsf; }

    std::vector<Car*> cars;

    // Connects the road with those of `roads` that meet it, even if lock() has closed them. Keeps pointers into
    // `roads`.
    void initConnexions(std::vector<Road>& roads);
    // Closes the road for cars that are not on it yet, until initConnexions() of its neighbours.
    void lock();

    // Returns the end of the road that a car drives towards.
    Point target(bool reverse) const { return reverse ? start() : end(); }
    // Returns how many times a car must change roads to reach `dest`, or `most` if that isn't enough.
    int changesTo(const Road& dest, bool reverse, int most) const;

    // Returns whether one road ends where the other starts, so that a car keeps its direction on both.
    bool following(const Road& other) const;
    // Returns the direction of a car on the next road.
    bool reverseOn(const Road& next, bool reverse) const { return following(next) ? reverse : !reverse; }

    struct Place {
        Point point;
        double heading;
    };
    // Position and visibility of a car after this part of its way along the road.
    Place at(double progress, bool reverse) const;
    bool shows(double progress, bool reverse) const;

private:
    Point start() const { return { x0, y0 }; }
    Point end() const { return { xf, yf }; }
    bool startsAt(Point point) const { return start() == point; }
    bool canBeEnteredAt(Point point) const { return startsAt(point) || (end() == point && !oneWay); }
    void bend();

    Point _centre; // centre of the arc
    double _radius = 0;
    double _angle0 = 0;
};

}
