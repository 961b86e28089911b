#pragma once

#include "core/Await.h"
#include "society/Forward.h"

namespace society {

// One part of such a game's root, which outlives it.
class SocietyController : public Object {
public:
    explicit SocietyController(SocietyGame& root)
        : game(root)
    {
    }

    SocietyGame& game;
};

}
