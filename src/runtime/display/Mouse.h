#pragma once

#include "runtime/Geometry.h"
#include "runtime/display/Event.h"

namespace runtime {

// The wheel turned over an object. It rises from there to the stage.
class WheelEvent : public Event {
public:
    WheelEvent(DisplayObject& touched, Point at, double lines, double columns)
        : Event(touched)
        , place(at)
        , delta(lines)
        , aside(columns)
    {
    }

    Point place; // on the stage
    // Lines, a few for each notch; toward the start is positive.
    double delta;
    // The same for a wheel or a touchpad that also goes to the sides.
    double aside;
};

// A button of the mouse, told to the stage as it happens. The left one is a touch, too.
class ButtonEvent : public Event {
public:
    enum class Button { Left, Middle, Right };

    ButtonEvent(DisplayObject& stage, Button which, bool down, Point at)
        : Event(stage)
        , button(which)
        , pressed(down)
        , place(at)
    {
    }

    Button button;
    bool pressed; // or else released
    Point place;
};

}
