#pragma once

#include "core/Forward.h"
#include "runtime/Timeline.h"
#include "runtime/Tween.h"

namespace core::TweenUtils {

// Adds a callback to an event, before the present one, or after it with keepOrder. With cleanup, the earlier of these
// two callbacks is removed after its first run. Without an animation, calls back at once.
Animation* on(
    Animation::Event event, Animation* animation, Fn<void()> callback, bool cleanup = false, bool keepOrder = false);
inline Animation* onStart(Animation* animation, Fn<void()> callback, bool cleanup = false, bool keepOrder = false)
{
    return on(Animation::Event::Start, animation, std::move(callback), cleanup, keepOrder);
}
inline Animation* onComplete(Animation* animation, Fn<void()> callback, bool cleanup = false, bool keepOrder = false)
{
    return on(Animation::Event::Complete, animation, std::move(callback), cleanup, keepOrder);
}

// Returns an update callback for a tween that reports a number between two values, at most once per interval, and at
// the end. The number changes evenly, whatever the ease.
Animation::Callback reporter(Fn<void(double)> update, double from, double to, Millis interval);
// Reports a number that moves between two values. The tween ends with the life of the reference.
template <std::derived_from<Object> T>
Tween<T>& tweenNumber(
    T& reference, Fn<void(double)> update, double from, double to, Millis time, Millis interval = 20ms)
{
    return tween(reference, time).onUpdate(reporter(std::move(update), from, to, interval));
}

// Plays animations one after the other. Null ones are left out.
Timeline& queue(Scope& scope, std::initializer_list<Animation*> animations);
// Returns a pause for queue(), or null if there is no time to wait.
Animation* wait(Scope& scope, Millis time);
// Completes the tweens of an object, the last one first. With onlyActives, leaves those that have not started or are
// paused.
void completeTweensOf(const Object& target, bool onlyActives = false);

}
