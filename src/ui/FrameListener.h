#pragma once

#include "runtime/display/DisplayObject.h"
#include "ui/Forward.h"

namespace ui {

// Calls back once a frame while its target is on the stage.
class FrameListener : public Object {
public:
    explicit FrameListener(DisplayObject* target = nullptr, Fn<void(double seconds)> frame_ = {});

    Fn<void()> added;
    Fn<void(double seconds)> frame;
    Fn<void()> removed;

    // Null stops it.
    void listen(DisplayObject* target);
    DisplayObject* target() const { return _target; }
    // Seconds since the frame before.
    double elapsed() const { return _elapsed; }

private:
    void follow();

    DisplayObject* _target = nullptr;
    double _elapsed = 0;
    Handle _onAdded;
    Handle _onRemoved;
    Handle _onFrame;
};

}
