#pragma once

#include "core/Await.h"
#include "framework/Forward.h"

namespace framework {

// One part of the game's root, which outlives it.
class MiniGameController : public Object {
public:
    explicit MiniGameController(MiniGame& root)
        : game(root)
    {
    }

    MiniGame& game;
};

}
