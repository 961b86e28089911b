#include "ui/TouchListener.h"

#include "runtime/Loop.h"
#include "runtime/display/Screen.h"
#include "runtime/display/Stage.h"

#include <cmath>

namespace ui {

void TouchListener::listen(DisplayObject* target)
{
    _target = target;
    _onTouch = target ? target->signalTouch.listen(life(), [this](TouchEvent& event) { handle(event); }) : Handle();
}

void TouchListener::listenWheel(bool enabled)
{
    Stage* stage = _target ? _target->stage() : nullptr;
    _onWheel = enabled && stage
        ? stage->signalWheel.listen(life(), [this](const WheelEvent& event) { wheel(event.delta); })
        : Handle();
}

void TouchListener::onDispose() { listen(nullptr); }

void TouchListener::handle(TouchEvent& event)
{
    const Ref<TouchListener> self(this);
    _event = &event;
    _touches.clear();
    for (const auto& touch : event.touches) {
        if (touch.target->isIn(*_target))
            _touches.push_back(&touch);
    }
    any();
    if (!_touches.empty() && _target) {
        const Touch& first = *_touches.front();
        read(first);
        handled(first);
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
        _startTime = Loop::current().clock().elapsed();
        _start = _stop = touch.location(*_target);
        _movement = {};
        // A listener before this one may have taken the target off the stage.
        if (Stage* const stage = _target->stage()) {
            _onOver = stage->signalTouchOver.listen(life(), [this, id = touch.id](std::int64_t over) {
                if (over == id)
                    unheard();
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
    if (_type == Type::Tap && _distance > dragDistance) {
        _type = Type::Drag;
        dragStart();
    }
    move();
}

void TouchListener::ended(const Touch& touch)
{
    struct Reset {
        ~Reset() { listener.reset(); }
        TouchListener& listener;
    } whatever { *this };
    _stop = touch.location(*_target);
    _stopTime = Loop::current().clock().elapsed();
    up();
    if (_type == Type::Tap)
        click();
    else if (_type == Type::Drag)
        dragStop();
}

void TouchListener::unheard()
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

void SwipeListener::handled(const Touch& touch)
{
    // A tap in a slow frame is told as if it had taken no time.
    const Point moved = stopPoint() - startPoint();
    if (touch.phase != Touch::Phase::Ended || !target() || std::hypot(moved.x, moved.y) <= dragDistance)
        return;
    // On the screen: a view that is shown larger needs no faster finger.
    const Point way = target()->toStage(stopPoint()) - target()->toStage(startPoint());
    const bool fast = std::hypot(way.x, way.y) / dpi / duration() >= threshold;
    if (!fast)
        return;
    if (std::abs(way.x) > std::abs(way.y))
        (way.x < 0 ? left : right)();
    else
        (way.y < 0 ? swipeUp : swipeDown)();
}

}
