#pragma once

#include "runtime/display/Mouse.h"
#include "spare/Forward.h"
#include "ui/TouchListener.h"

namespace spare {

// Also listens to the right and middle mouse buttons, wherever the pointer is.
class MouseListener : public TouchListener {
public:
    using TouchListener::TouchListener;

    using Callback = Fn<void(const ButtonEvent& event)>;
    Callback middleClick; // after every middleUp
    Callback middleDown;
    Callback middleUp;
    Callback rightClick; // after every rightUp
    Callback rightDown;
    Callback rightUp;

    // Starts or stops calling the functions above. To start, the target must be on the stage.
    void listenRightMiddle(bool enabled = true);

private:
    Handle _onButton;
};

}
