#pragma once

#include "core/Model.h"
#include "runtime/Signal.h"

namespace framework {

using namespace core;

// The player's account.
class Member : public Model {
public:
    std::string sid; // of the session
    std::string c; // the login code
    std::string memberId;
    bool isPayer = false;
    std::string country = "US";
    double registrationTime = 0; // in milliseconds
    std::string language;
    // What the game keeps with the account.
    Value data = Value::record();

    Signal<> signalChanged;

    const Fields& fields() const override;
};

}
