/*
 * Sorts the stage's button signal into the callbacks for the right and the middle button.
 */
#include "spare/MouseListener.h"

#include "runtime/display/Stage.h"

namespace spare {

void MouseListener::listenRightMiddle(bool enabled)
{
    // Without a target on a stage the handle stays empty, even if enabled is true, so the call
    // must be repeated later.
    Stage* stage = target() ? target()->stage() : nullptr;
    const auto hear = [this](const ButtonEvent& event) {
        if (event.button == ButtonEvent::Button::Left)
            return;
        // A button that is neither left nor right counts as the middle one.
        const bool isRight = event.button == ButtonEvent::Button::Right;
        if (event.pressed)
            return (isRight ? rightDown : middleDown)(event);
        (isRight ? rightUp : middleUp)(event);
        (isRight ? rightClick : middleClick)(event);
    };
    _onButton = enabled && stage ? stage->signalButton.listen(life(), hear) : Handle();
}

}
