#pragma once

#include "core/Await.h"
#include "society/Forward.h"

namespace society {

// One part of a SocietyGame. The game outlives it.
class SocietyController : public Object {
public:
    explicit SocietyController(SocietyGame& root)
        : game(root)
    {
    }

    SocietyGame& game;
};

}
