#pragma once

#include "core/Await.h"
#include "framework/Forward.h"

namespace framework {

// One part of a MiniGame. The game outlives it.
class MiniGameController : public Object {
public:
    explicit MiniGameController(MiniGame& root)
        : game(root)
    {
    }

    MiniGame& game;
};

}
