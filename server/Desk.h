#pragma once

#include "server/Forward.h"

namespace server {

// What an office sees to: one side of the game, for one call.
class Desk {
public:
    explicit Desk(Office& office)
        : _office(office)
    {
    }

protected:
    Office& _office;
};

}
