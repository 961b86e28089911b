#pragma once

#include "game/Forward.h"
#include "runtime/Geometry.h"
#include "runtime/Signal.h"

#include <cmath>

namespace game {

// What stands or moves on a field, in field units. In a play it has a way of up to two legs, each counted from where it
// stands then. Whatever moves it writes its place; views read it in every frame.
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
    double dx2 = NAN;
    double dy2 = NAN;
    Field* field; // that it stands on

    Signal<> signalUpdated; // somebody else stands for it

    // The end of the first leg, and of the second one.
    double xf() const;
    double yf() const;
    double xf2() const;
    double yf2() const;
    double distance() const;
    double distance2() const;

    virtual bool visible() const { return true; }
    // Whether a leg is drawn.
    virtual bool arrow() const { return visible(); }
    virtual bool arrow2() const { return arrow(); }

    // What a play leaves open counts as 0.
    void lead(Point start, Point end, Point end2 = { NAN, NAN });

protected:
    // How far it may go beyond the lines.
    virtual double margin() const { return 0; }
};

}
