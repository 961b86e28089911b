#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Effects and music. By itself it is silent.
class MiniGameSound : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    virtual void init() { }
    virtual void initDisplay() { }
};

}
