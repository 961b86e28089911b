#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// The window's picture. By itself there is none, and nothing to wait for.
class MiniGameDisplay : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    virtual void init() { }
    // Rejects when the display cannot start.
    virtual Promise<> setup() { return resolvedWith(); }
    // Lets go of all assets. Runs when the root has been disposed, and ends before it is freed.
    virtual Promise<> stop();

    // What everything is shown in; null without a display.
    virtual DisplayObject* root() const { return nullptr; }
    // What draws; empty without a display.
    virtual std::string driver() const { return {}; }
};

}
