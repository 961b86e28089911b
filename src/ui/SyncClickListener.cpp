#include "ui/SyncClickListener.h"

#include "core/Log.h"
#include "runtime/Loop.h"
#include "runtime/display/Window.h"
#include "ui/DisplayUtils.h"

#include <cmath>

namespace ui {

SyncClickListener::SyncClickListener(Stage& stage)
{
    stage.signalButton.listen(life(), [this, &stage](const ButtonEvent& event) {
        if (event.button != ButtonEvent::Button::Left)
            return;
        if (event.pressed) {
            _press = event.place;
            return;
        }
        const Point way = event.place - _press;
        if (std::hypot(way.x, way.y) >= dragDistance)
            return;
        // The press may still wait for its dispatch, but what is clicked must know of it.
        if (Window* const window = stage.window())
            window->touches().dispatch(Loop::current().clock().elapsed().count());
        _clicked.dispatch(event.place);
    });
}

Handle SyncClickListener::addListener(DisplayObject& object, Fn<void()> handler)
{
    log<SyncClickListener>().debug("addListener:", object.name());
    return _clicked.listen(object.life(), [&object, handler = std::move(handler)](Point place) {
        if (!DisplayUtils::hasVisibility(object) || !object.hitTest(object.fromStage(place)))
            return;
        log<SyncClickListener>().debug("stage_click: item found", object.name());
        const Ref<DisplayObject> clicked(&object);
        // A failure must not keep the click from the others, nor from the touch.
        Loop::current().guard(handler);
    });
}

}
