#pragma once

#include "runtime/Geometry.h"
#include "runtime/Signal.h"
#include "ui/Forward.h"

namespace ui {

// Calls back inside the event of a click, not at the end of its touch. Only then does a web page let a game open a
// window.
class SyncClickListener : public Object {
public:
    // Hears the clicks on all stages of this stage's window.
    explicit SyncClickListener(Stage& stage);

    static inline double defaultDragDistance = 30;
    // A release as far as this from its press, in pixels of the stage, is no click.
    double dragDistance = defaultDragDistance;

    // Calls back for each click on the object while it is visible, even if something covers it.
    Handle addListener(DisplayObject& object, Fn<void()> handler);

private:
    Point _press;
    Signal<Point> _clicked;
};

}
