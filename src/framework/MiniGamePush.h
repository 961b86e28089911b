#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Notifications of the device. By itself it sends none.
class MiniGamePush : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    virtual void start() { }
};

}
