#pragma once

#include "runtime/Value.h"
#include "server/office/Desk.h"

#include <string_view>

namespace server {

// The achievements of a manager. Each has three steps, and each step is rewarded with gems once.
class Feats : public Desk {
public:
    using Desk::Desk;

    Value describe() const;
    int countWaiting() const; // achievements with a reward to claim
    // Pays the reward of an achievement's next step, and describes the achievement. Throws when that step isn't
    // reached.
    Value claim(std::string_view type);

private:
    Value describe(const Value& kind) const;
};

}
