#pragma once

#include "game/Forward.h"
#include "runtime/Geometry.h"

#include <vector>

namespace game {

class Car;

// A street of the map between two intersections, straight or an arc. Lengths are pixels of the map, angles radians,
// and places on it parts of its length, from 0 at the start to 1 at the end.
class Road {
public:
    Road(Point start, Point end, bool oneWay_ = false, double curve_ = 0, double hide = NAN, double show = NAN);

    double x0;
    double y0;
    double xf;
    double yf;
    bool oneWay;
    double curve; // by which it turns to the left; 0 for a straight one
    // Cars don't show between these. NaN when they always do.
    double hidePoint;
    double showPoint;
    double length;
    double angle;

    // The other roads at an end.
    struct Connexions {
        std::vector<Road*> all;
        std::vector<Road*> allowed; // to turn into
    };
    Connexions connexions0; // at the start
    Connexions connexionsf;
    // Where a car gets to that drives on.
    const Connexions& ahead(bool reverse) const { return reverse ? connexions0 : connexionsf; }

    std::vector<Car*> cars;

    // Also opens it again.
    void initConnexions(std::vector<Road>& roads);
    // Nobody turns into it any more; who is on it drives on.
    void lock();

    // Where a car comes to.
    Point target(bool reverse) const { return reverse ? start() : end(); }
    // How often one changes roads from here to there, up to a limit.
    int changesTo(const Road& dest, bool reverse, int most) const;

    // They chain head to tail: who passes from one to the other keeps his direction.
    bool following(const Road& other) const;
    // The direction on the next road.
    bool reverseOn(const Road& next, bool reverse) const { return following(next) ? reverse : !reverse; }

    struct Place {
        Point point;
        double heading;
    };
    // As seen by a car that has come so far in its own direction.
    Place at(double progress, bool reverse) const;
    bool shows(double progress, bool reverse) const;

private:
    Point start() const { return { x0, y0 }; }
    Point end() const { return { xf, yf }; }
    bool startsAt(Point point) const { return start() == point; }
    bool canBeEnteredAt(Point point) const { return startsAt(point) || (end() == point && !oneWay); }
    void bend();

    Point _centre; // of the arc
    double _radius = 0;
    double _angle0 = 0;
};

}
