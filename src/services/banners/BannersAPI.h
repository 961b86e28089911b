#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// A banner ad that stays at the edge of the screen. This base class shows none.
class BannersAPI : public ExternalBaseAPI {
public:
    virtual void insert() { }
    virtual void remove() { }
};

}
