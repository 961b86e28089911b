#pragma once

#include "core/Forward.h"
#include "runtime/Timeline.h"
#include "runtime/Tween.h"

namespace core::TweenUtils {

// Calls this, too, before what the event calls already. Without an animation it is called at once.
// With cleanup, the one that runs first does so for this time only; with keepOrder, the new one comes second.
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

// What a tween's updates call to tell a number on its way: no more often than the interval says, and at the end. It
// goes evenly, whatever the ease.
Animation::Callback reporter(Fn<void(double)> update, double from, double to, Millis interval);
template <std::derived_from<Object> T>
Tween<T>& tweenNumber(
    T& reference, Fn<void(double)> update, double from, double to, Millis time, Millis interval = 20ms)
{
    return tween(reference, time).onUpdate(reporter(std::move(update), from, to, interval));
}

// One after the other; null is left out.
Timeline& queue(Scope& scope, std::initializer_list<Animation*> animations);
// A pause for a queue; null for no time.
Animation* wait(Scope& scope, Millis time);
// The last one first.
void completeTweensOf(const Object& target, bool onlyActives = false);

}
