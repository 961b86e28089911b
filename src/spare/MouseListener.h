#pragma once

#include "spare/Forward.h"
#include "ui/TouchListener.h"

namespace spare {

// Also listens to the right and middle mouse buttons, wherever the pointer is.
class MouseListener : public TouchListener {
public:
    using TouchListener::TouchListener;

    Fn<void()> middleClick;
    Fn<void()> middleDown;
    Fn<void()> middleUp;
    Fn<void()> rightClick;
    Fn<void()> rightDown;
    Fn<void()> rightUp;

    // The target must be on the stage.
    void listenRightMiddle(bool enabled = true);

private:
    Handle _onButton;
};

}
