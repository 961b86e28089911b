#pragma once

#include "edition/Forward.h"
#include "runtime/System.h"

namespace app {

using namespace edition;

// The system of a game in a window that its user can close.
class WindowSystem : public System {
public:
    explicit WindowSystem(Window& window);

    // Tells the game that it is being left, and quits a little later, so that it can send its pending calls.
    void exit() override;

    Signal<> signalExit; // sent at the start of exit(), while the game still runs

private:
    // Asks what to do with unsaved work before the game exits. Closing the window again meanwhile changes nothing,
    // unless the game hangs.
    void close();

    bool _isClosing = false;
    Handle _hanging;
};

}
