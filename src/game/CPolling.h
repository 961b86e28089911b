#pragma once

#include "game/CController.h"
#include "runtime/Clock.h"

namespace game {

// Asks the server again and again, whether it has answered or not. By itself for what is new in any part of the game.
class CPolling : public CController {
public:
    explicit CPolling(CMain& root);

    void startPolling(bool firstLoadDelayed = true);
    void stopPolling();

protected:
    virtual Promise<> loadPolling();
    void handlePolling(const Value& json);

    Millis milliseconds;

private:
    void scheduleLoop(Millis delay);

    Handle _next;
};

}
