#pragma once

#include "runtime/Clock.h"
#include "runtime/display/Touch.h"
#include "ui/Forward.h"

namespace ui {

// Reads the touches of one object as taps and drags.
class TouchListener : public Object {
public:
    enum class Type { None, Tap, Drag };

    explicit TouchListener(DisplayObject* target = nullptr) { listen(target); }

    // Summed movement, in the target's points, beyond which a tap becomes a drag.
    double dragDistance = 30;

    Fn<void()> click;
    Fn<void()> down;
    Fn<void()> stationary;
    Fn<void()> move;
    // Also when somebody kept the end of the touch from this listener; then no click comes.
    Fn<void()> up;
    // For every event, also when the pointer only hovers or has just left.
    Fn<void()> any;
    Fn<void()> dragStart;
    Fn<void()> dragStop;
    // The wheel turned anywhere; heard after listenWheel().
    Fn<void(double delta)> wheel;

    // Null stops it.
    void listen(DisplayObject* target);
    // The target has to be on the stage.
    void listenWheel(bool enabled = true);

    DisplayObject* target() const { return _target; }
    // The last event, during a callback.
    TouchEvent* event() const { return _event; }
    // Those of the event that concern the target.
    const std::vector<const Touch*>& touches() const { return _touches; }

    bool isDown() const { return _type != Type::None; }
    bool isDragging() const { return _type == Type::Drag; }
    // In the target's coordinates: where the touch began, where it is, its last movement.
    Point startPoint() const { return _start; }
    Point stopPoint() const { return _stop; }
    Point movement() const { return _movement; }
    double distance() const { return _distance; }
    // In seconds, and the target's points a second.
    double duration() const { return (_stopTime - _startTime).count() / 1000; }
    double speed() const { return duration() > 0 ? _distance / duration() : 0; }

protected:
    void onDispose() override;
    // After the callbacks of an event.
    virtual void handled(const Touch&) { }

private:
    void handle(TouchEvent& event);
    void read(const Touch& touch);
    void moved(const Touch& touch);
    void ended(const Touch& touch);
    void unheard();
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

// Also reports fast flicks, beyond the distance of a drag.
class SwipeListener : public TouchListener {
public:
    explicit SwipeListener(DisplayObject* target = nullptr);

    // Inches a second.
    double threshold = 20;
    double dpi;

    Fn<void()> left;
    Fn<void()> right;
    Fn<void()> swipeUp;
    Fn<void()> swipeDown;

protected:
    void handled(const Touch& touch) override;
};

}
