#pragma once

#include "game/Forward.h"
#include "runtime/Geometry.h"
#include "runtime/Signal.h"

#include <cmath>

namespace game {

// A player or a ball on a field, in yards from its corner. In a play, the element also has a way of up to two legs:
// (dx, dy) from its place, and (dx2, dy2) from the end of the first leg.
class FieldElement : public Object {
public:
    explicit FieldElement(Field& owner)
        : field(&owner)
    {
    }

    double x = 0;
    double y = 0;
    double dx = 0;
    double dy = 0;
    double dx2 = NAN; // NaN until setWay() is called
    double dy2 = NAN;
    Field* field;

    Signal<> signalUpdated; // another player has taken this place

    // Ends of the first and of the second leg, kept within margin() of the field.
    double xf() const;
    double yf() const;
    double xf2() const;
    double yf2() const;
    // Lengths of the first and of the second leg.
    double distance() const;
    double distance2() const;

    virtual bool visible() const { return true; }
    // Return whether the first and the second leg are drawn.
    virtual bool arrow() const { return visible(); }
    virtual bool arrow2() const { return arrow(); }

    // Sets the place and the way from the positions where the legs start and end. A leg whose end is NaN gets length 0.
    void setWay(Point start, Point end, Point end2 = { NAN, NAN });

protected:
    // Returns how far the element may go beyond the lines around the field.
    virtual double margin() const { return 0; }
};

}
