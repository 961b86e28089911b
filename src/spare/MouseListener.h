#pragma once

#include "spare/Forward.h"
#include "ui/TouchListener.h"

namespace spare {

// Also hears the other buttons of the mouse, wherever it is.
class MouseListener : public TouchListener {
public:
    using TouchListener::TouchListener;

    Fn<void()> middleClick;
    Fn<void()> middleDown;
    Fn<void()> middleUp;
    Fn<void()> rightClick;
    Fn<void()> rightDown;
    Fn<void()> rightUp;

    // The target has to be on the stage.
    void listenRightMiddle(bool enabled = true);

private:
    Handle _onButton;
};

}
