#pragma once

#include "server/Forward.h"

namespace server {

// Base of the classes that look after one part of the game, such as leagues or the market, during one call.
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
