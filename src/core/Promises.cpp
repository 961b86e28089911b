/*
 * Turns the end of an animation into a promise, by a timer or by wrapping its callback for one
 * completion.
 */
#include "core/Promises.h"

namespace core {

Promise<> delayTween(const Ref<Animation>& animation, bool safe)
{
    if (!animation || animation->duration() == Millis(0))
        return resolvedWith();
    if (safe)
        return delay(animation->duration());
    const Deferred<> deferred;
    // A copy, as the wrapper replaces this callback but still calls it.
    const auto former = animation->on(Animation::Event::Complete);
    animation->on(Animation::Event::Complete) = [deferred, former](Animation& ended) {
        former(ended);
        ended.on(Animation::Event::Complete) = former;
        deferred.resolve();
    };
    return deferred.promise();
}

}
