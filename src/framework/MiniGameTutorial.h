#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Leads a new player through the first steps.
class MiniGameTutorial : public MiniGameController {
public:
    using MiniGameController::MiniGameController;
};

}
