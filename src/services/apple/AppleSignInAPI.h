#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Signs the manager in with the account of the phone. This base class supports none.
class AppleSignInAPI : public ExternalBaseAPI {
public:
    struct Login {
        std::string id;
        std::string token;
    };

    virtual bool isAvailable() const { return false; }
    // With `force`, a manager who has refused before is asked again.
    virtual Promise<Login> login(bool force);
    virtual void logout() { }
};

}
