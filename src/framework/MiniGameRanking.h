#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// The player among his friends.
class MiniGameRanking : public MiniGameController {
public:
    using MiniGameController::MiniGameController;
};

}
