#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Sells premium currency. By itself it offers nothing.
class MiniGamePayments : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Again whenever the server changes the prices.
    virtual void init() { }
    virtual void initAfterConnect() { }

    // Opens the store, and ends once the player sees it.
    virtual Promise<> showPayments() { return resolvedWith(); }
};

}
