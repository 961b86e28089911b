#pragma once

#include "edition/Forward.h"
#include "runtime/System.h"

namespace app {

using namespace edition;

// The system of a game in a window that its user can close.
class WindowSystem : public System {
public:
    explicit WindowSystem(Window& window);

    // Hides the window, and quits when the server has all that the manager has done, or after some seconds.
    void exit() override;

    Signal<> signalExit; // sent at the start of exit(), while the game still runs

private:
    // Asks what to do with unsaved work before the game exits. Closing the window again meanwhile changes nothing,
    // unless the game hangs.
    void close();

    Window& _window;
    bool _isClosing = false;
    Handle _hanging;
};

}
