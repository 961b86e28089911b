#pragma once

#include "runtime/Geometry.h"
#include "runtime/display/Event.h"

namespace runtime {

// The wheel was turned over an object.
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
    // Lines to scroll, a few for each notch. Positive is toward the start of the content.
    double delta;
    // Columns to scroll, for a wheel or a touchpad that also goes to the sides. Positive is toward the start.
    double aside;
};

// A button of the mouse was pressed or released over the stage. A finger counts as the left button. Both also make
// touches, which are dispatched later.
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
    bool pressed; // false if it was released
    Point place;
};

}
