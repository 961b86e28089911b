#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// What the system remembers of an earlier run that crashed.
class ErrorAPI : public ExternalBaseAPI {
public:
    // Its text, once; empty when there is none.
    virtual std::string getPendingException() { return {}; }
};

}
