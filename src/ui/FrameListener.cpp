/*
 * Ties a frame callback to the time its target spends on the stage. Two stage signals start and
 * end the frame subscription, and all three handles are replaced together when the target changes.
 */
#include "ui/FrameListener.h"

#include "runtime/Loop.h"

namespace ui {

FrameListener::FrameListener(DisplayObject* target, Fn<void(double)> frame_)
    : frame(std::move(frame_))
{
    listen(target);
}

void FrameListener::listen(DisplayObject* target)
{
    _target = target;
    for (Handle* handle : { &_onAdded, &_onRemoved, &_onFrame })
        handle->end();
    if (!target)
        return;
    _onAdded = target->signalAddedToStage.listen(life(), [this] {
        startFrames();
        added();
    });
    _onRemoved = target->signalRemovedFromStage.listen(life(), [this] {
        _onFrame.end();
        removed();
    });
    // A target that is on the stage already won't signal that it was added, so its frames have to
    // start here.
    if (target->stage())
        startFrames();
}

void FrameListener::startFrames()
{
    _onFrame = Loop::current().eachFrame(life(), [this](double seconds) {
        _elapsed = seconds;
        frame(seconds);
    });
}

}
