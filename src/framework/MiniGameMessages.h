#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// The player's inbox.
class MiniGameMessages : public MiniGameController {
public:
    using MiniGameController::MiniGameController;
};

}
