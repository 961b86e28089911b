/*
 * Follows the first finger on a target from press to release. onTouchEvent() gathers the touches
 * of the target, and read() handles the phase of the first one and runs the callbacks. The type
 * goes from None to Tap at the press, to Drag once the finger has moved far enough, and back to
 * None in reset(). SwipeListener then judges the finished touch in afterTouch() by the points and
 * times that reset() leaves in place.
 */
#include "ui/TouchListener.h"

#include "runtime/Loop.h"
#include "runtime/display/Screen.h"
#include "runtime/display/Stage.h"

#include <cmath>

namespace ui {

void TouchListener::listen(DisplayObject* target)
{
    _target = target;
    _onTouch
        = target ? target->signalTouch.listen(life(), [this](TouchEvent& event) { onTouchEvent(event); }) : Handle();
}

void TouchListener::listenWheel(bool enabled)
{
    Stage* stage = _target ? _target->stage() : nullptr;
    _onWheel = enabled && stage
        ? stage->signalWheel.listen(life(), [this](const WheelEvent& event) { wheel(event.delta, event); })
        : Handle();
}

void TouchListener::onDispose() { listen(nullptr); }

void TouchListener::onTouchEvent(TouchEvent& event)
{
    // A callback may release the last other reference to this listener.
    const Ref<TouchListener> self(this);
    _event = &event;
    _touches.clear();
    for (const auto& touch : event.touches) {
        if (touch.target->isIn(*_target))
            _touches.push_back(&touch);
    }
    // Runs before read(), so isDown() still tells the state before this event. It may change the
    // target, hence the check of _target below.
    any();
    // A finger that is left over after the first one has gone counts no more than before.
    if (!_touches.empty() && _target && (isDown() || _touches.front()->phase == Touch::Phase::Began)) {
        const Touch& first = *_touches.front();
        read(first);
        afterTouch(first);
    }
    _event = nullptr;
    _touches.clear();
}

void TouchListener::read(const Touch& touch)
{
    switch (touch.phase) {
    case Touch::Phase::Began:
        _type = Type::Tap;
        _distance = 0;
        _startTime = _stopTime = Loop::current().clock().elapsed();
        _start = _stop = touch.location(*_target);
        _movement = {};
        // An earlier listener may have removed the target from the stage.
        if (Stage* const stage = _target->stage()) {
            // ended() ends this through reset(), so up() isn't called twice for one touch.
            _onOver = stage->signalTouchOver.listen(life(), [this, id = touch.id](std::int64_t over) {
                if (over == id)
                    onMissedEnd();
            });
        }
        down();
        break;
    case Touch::Phase::Stayed:
        _movement = {};
        stationary();
        break;
    case Touch::Phase::Moved:
        moved(touch);
        break;
    case Touch::Phase::Ended:
        ended(touch);
        break;
    case Touch::Phase::Hovers:
        break;
    }
}

void TouchListener::moved(const Touch& touch)
{
    _movement = touch.movement(*_target);
    _stop = touch.location(*_target);
    _stopTime = Loop::current().clock().elapsed();
    _distance += std::hypot(_movement.x, _movement.y);
    // The way adds up: 20 points right and 15 back make 35, which passes the default of 30
    // although the finger is only 5 from its start.
    if (_type == Type::Tap && _distance > dragDistance) {
        _type = Type::Drag;
        dragStart();
    }
    move();
}

void TouchListener::ended(const Touch& touch)
{
    // Resets after the last callback, even if one throws, so up() and dragStop() can still read
    // isDragging() and distance().
    struct Reset {
        ~Reset() { listener.reset(); }
        TouchListener& listener;
    } resetAtEnd { *this };
    _stop = touch.location(*_target);
    _stopTime = Loop::current().clock().elapsed();
    up();
    if (_type == Type::Tap && !touch.isOutdated)
        click();
    else if (_type == Type::Drag)
        dragStop();
}

void TouchListener::onMissedEnd()
{
    up();
    reset();
}

void TouchListener::reset()
{
    _type = Type::None;
    _distance = 0;
    _onOver.end();
}

SwipeListener::SwipeListener(DisplayObject* target)
    : TouchListener(target)
    , dpi(Screen::read().dpi)
{
}

void SwipeListener::afterTouch(const Touch& touch)
{
    // The distance counts, because a tap in a slow frame can seem to take no time.
    const Point moved = stopPoint() - startPoint();
    if (touch.phase != Touch::Phase::Ended || !target() || std::hypot(moved.x, moved.y) <= dragDistance)
        return;
    // Measured on the stage, so that an enlarged view doesn't need a faster finger.
    const Point way = target()->toStage(stopPoint()) - target()->toStage(startPoint());
    // At 160 dpi, 800 pixels in 0.2 seconds are 5 inches at 25 inches per second, above the
    // default of 20. A duration of 0 gives infinity and counts as fast.
    const bool fast = std::hypot(way.x, way.y) / dpi / duration() >= threshold;
    if (!fast)
        return;
    if (std::abs(way.x) > std::abs(way.y))
        (way.x < 0 ? left : right)();
    else
        (way.y < 0 ? swipeUp : swipeDown)();
}

}
