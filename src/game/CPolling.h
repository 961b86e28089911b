#pragma once

#include "game/CController.h"
#include "runtime/Clock.h"

namespace game {

// Calls loadPolling() at regular intervals, even if the last call has no answer yet. By default, that asks for what is
// new in any part of the game.
class CPolling : public CController {
public:
    explicit CPolling(CMain& root);

    // Without the delay, the first call comes at once.
    void startPolling(bool firstLoadDelayed = true);
    void stopPolling();

protected:
    virtual Promise<> loadPolling();
    void handlePolling(const Value& json);

    Millis milliseconds; // between two calls
    bool onlyForPages = false; // no calls while the window is minimised

private:
    void scheduleLoop(Millis delay);
    void reloadIfClockWasSet();

    Handle _next;
    double _start = NAN; // when the program started, by the clock of the device at the last poll
};

}
