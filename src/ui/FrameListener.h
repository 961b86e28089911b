#pragma once

#include "runtime/display/DisplayObject.h"
#include "ui/Forward.h"

namespace ui {

// Calls a function once per frame while its target is on the stage. Doesn't own the target.
class FrameListener : public Object {
public:
    explicit FrameListener(DisplayObject* target = nullptr, Fn<void(double seconds)> frame_ = {});

    // `added` and `removed` are called when the target enters and leaves the stage, but not by listen().
    Fn<void()> added;
    Fn<void(double seconds)> frame;
    Fn<void()> removed;

    // Changes the target. Null stops listening.
    void listen(DisplayObject* target);
    DisplayObject* target() const { return _target; }
    // Seconds between the last two frames.
    double elapsed() const { return _elapsed; }

private:
    void startFrames();

    DisplayObject* _target = nullptr;
    double _elapsed = 0;
    Handle _onAdded;
    Handle _onRemoved;
    Handle _onFrame;
};

}
