/*
 * Helps to build and control animations: on() chains callbacks on one event, reporter() makes the
 * update callback that tweenNumber() installs, and wait() supplies pauses for queue().
 */
#include "core/TweenUtils.h"

#include "runtime/Loop.h"

namespace core::TweenUtils {

Animation* on(Animation::Event event, Animation* animation, Fn<void()> callback, bool cleanup, bool keepOrder)
{
    if (!animation) {
        callback();
        return nullptr;
    }
    Animation::Callback first = std::move(callback), second = animation->on(event);
    // Swaps only if there is an earlier callback, so that the first of the two is the new one when
    // it stands alone.
    if (keepOrder && second)
        std::swap(first, second);
    animation->on(event) = [=](Animation& told) {
        first(told);
        if (cleanup)
            told.on(event) = second;
        second(told);
    };
    return animation;
}

// The interval counts from the creation of the callback, then from the last report: with 20 ms and
// updates at 10, 20 and 30 ms, the first report comes at 30. The clock is held by reference and
// must outlive the callback.
Animation::Callback reporter(Fn<void(double)> update, double from, double to, Millis interval)
{
    const Clock& clock = Loop::current().clock();
    return [=, &clock, last = clock.elapsed()](const Animation& tween) mutable {
        const auto now = clock.elapsed();
        // A finished tween passes at any time, so that the end value is reported.
        if (now - last <= interval && tween.progress() < 1)
            return;
        last = now;
        update(from + (to - from) * tween.progress());
    };
}

Timeline& queue(Scope& scope, std::initializer_list<Animation*> animations)
{
    auto& queue = timeline(scope);
    for (Animation* animation : animations)
        if (animation)
            queue.append(*animation);
    return queue;
}

Animation* wait(Scope& scope, Millis time) { return time > 0ms ? &tween(scope, time) : nullptr; }

void completeTweensOf(const Object& target, bool onlyActives)
{
    const auto tweens = tweensOf(target);
    // The state is read just before each completion, so it includes what the completions before it
    // have changed.
    for (auto tween = tweens.rbegin(); tween != tweens.rend(); ++tween)
        if (!onlyActives || (*tween)->active())
            (*tween)->complete();
}

}
