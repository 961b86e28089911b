#pragma once

#include "runtime/Clock.h"
#include "runtime/display/Touch.h"
#include "ui/Forward.h"

namespace ui {

// Turns the touches of an object into taps and drags. With several fingers on the object, only the first one counts.
class TouchListener : public Object {
public:
    enum class Type { None, Tap, Drag };

    explicit TouchListener(DisplayObject* target = nullptr) { listen(target); }

    // The length of movement, in points of the target, after which a touch is a drag and not a tap.
    double dragDistance = 30;

    // Called at the end of a touch that was no drag, unless what it pressed has been hidden or changed.
    Fn<void()> click;
    Fn<void()> down;
    Fn<void()> stationary; // called when another finger has moved while this one stayed in place
    Fn<void()> move; // called for each movement while the target is pressed
    // Called at the end of a touch. If another listener stopped that event, this is called all the same, but neither
    // click() nor dragStop() follows.
    Fn<void()> up;
    // Called for every touch event, even if the pointer only hovers or has just left.
    Fn<void()> any;

    Fn<void()> dragStart;
    Fn<void()> dragStop;
    // Called when the wheel turns anywhere on the stage, with the lines to scroll: positive is toward the start of the
    // content. Needs listenWheel().
    Fn<void(double lines, const WheelEvent& event)> wheel;

    // Changes the target. Null stops listening.
    void listen(DisplayObject* target);
    // Turns wheel() on or off. The target must be on the stage.
    void listenWheel(bool enabled = true);

    DisplayObject* target() const { return _target; }
    // The current touch event; null outside of a callback, in wheel(), and in up() if another listener stopped the
    // event.
    TouchEvent* event() const { return _event; }
    // The touches of the current event that concern the target.
    const std::vector<const Touch*>& touches() const { return _touches; }

    bool isDown() const { return _type != Type::None; }
    bool isDragging() const { return _type == Type::Drag; }
    // Where the touch began, where it is now, and its last movement, in coordinates of the target.
    Point startPoint() const { return _start; }
    Point stopPoint() const { return _stop; }
    Point movement() const { return _movement; }
    // The length of the way along which the touch has moved, in points of the target; 0 once the touch has ended and
    // its callbacks have returned.
    double distance() const { return _distance; }
    // The seconds from the start of the touch to its last movement or its end, and the average speed in the target's
    // points per second.
    double duration() const { return (_stopTime - _startTime).count() / 1000; }
    double speed() const { return duration() > 0 ? _distance / duration() : 0; }

protected:
    void onDispose() override;
    // Called after the callbacks of an event. If the touch has ended, isDown() is already false and distance() is 0.
    virtual void afterTouch(const Touch&) { }

private:
    void onTouchEvent(TouchEvent& event);
    void read(const Touch& touch);
    void moved(const Touch& touch);
    void ended(const Touch& touch);
    void onMissedEnd(); // called if the touch ends without an event for the target
    void reset();

    DisplayObject* _target = nullptr;
    Handle _onTouch;
    Handle _onOver;
    Handle _onWheel;
    TouchEvent* _event = nullptr;
    std::vector<const Touch*> _touches;
    Type _type = Type::None;
    Point _start;
    Point _stop;
    Point _movement;
    double _distance = 0;
    Millis _startTime { 0 };
    Millis _stopTime { 0 };
};

// Also reports fast swipes, which must be longer than dragDistance.
class SwipeListener : public TouchListener {
public:
    explicit SwipeListener(DisplayObject* target = nullptr);

    // The lowest speed of a swipe, in inches per second.
    double threshold = 20;
    double dpi; // pixels of the stage in an inch, as the screen reports them

    Fn<void()> left;
    Fn<void()> right;
    Fn<void()> swipeUp;
    Fn<void()> swipeDown;

protected:
    void afterTouch(const Touch& touch) override;
};

}
