#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// The social network. By itself it knows no friends.
class MiniGameFacebook : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    virtual void init() { }
    // Replaces the member's friends; false when they could not be read.
    virtual Promise<bool> updateFriends() { return resolvedWith(false); }
};

}
