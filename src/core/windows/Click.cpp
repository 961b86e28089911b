/*
 * Derives clicks and the pressed state from touch events. Both functions demand that the touch is
 * over the object at that moment, so dragging off the object releases it and cancels the click.
 */
#include "core/windows/Click.h"

#include "runtime/display/Touch.h"

namespace core {

static bool isOver(const Touch& touch, const DisplayObject& object)
{
    return object.boundsThrough({}).contains(touch.location(object));
}

void onClick(Scope& scope, DisplayObject& object, Fn<void()> callback)
{
    object.signalTouch.listen(scope, [&object, callback = std::move(callback)](TouchEvent& event) {
        for (const Touch* touch : event.touchesOn(object)) {
            // Returning at once gives one click even if two fingers lift in the same event, and
            // touches nothing after a callback that may dispose the window.
            if (touch->phase == Touch::Phase::Ended && !touch->isOutdated && isOver(*touch, object))
                return callback();
        }
    });
}

bool isPressed(const TouchEvent& event, const DisplayObject& object)
{
    return std::ranges::any_of(event.touchesOn(object), [&](const Touch* touch) {
        return touch->phase != Touch::Phase::Ended && touch->phase != Touch::Phase::Hovers && isOver(*touch, object);
    });
}

}
