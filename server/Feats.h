#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

#include <string_view>

namespace server {

class Office;

// What a manager has achieved so far, in three steps for each kind. Each step brings gems once.
class Feats {
public:
    explicit Feats(Office& office)
        : _office(office)
    {
    }

    Value describe() const;
    int countWaiting() const;
    // Throws when the step isn't reached.
    Value claim(std::string_view type);

private:
    Value describe(const Value& kind) const;

    Office& _office;
};

}
