#pragma once

#include "spare/Forward.h"
#include "ui/TouchListener.h"

namespace spare {

// Also listens to the right and middle mouse buttons, wherever the pointer is.
class MouseListener : public TouchListener {
public:
    using TouchListener::TouchListener;

    Fn<void()> middleClick; // after every middleUp
    Fn<void()> middleDown;
    Fn<void()> middleUp;
    Fn<void()> rightClick; // after every rightUp
    Fn<void()> rightDown;
    Fn<void()> rightUp;

    // Starts or stops calling the functions above. To start, the target must be on the stage.
    void listenRightMiddle(bool enabled = true);

private:
    Handle _onButton;
};

}
