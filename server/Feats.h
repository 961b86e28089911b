#pragma once

#include "runtime/Value.h"
#include "server/Desk.h"

#include <string_view>

namespace server {

// What a manager has achieved so far, in three steps for each kind. Each step brings gems once.
class Feats : public Desk {
public:
    using Desk::Desk;

    Value describe() const;
    int countWaiting() const;
    // Throws when the step isn't reached.
    Value claim(std::string_view type);

private:
    Value describe(const Value& kind) const;
};

}
