#pragma once

#include "server/host/Trouble.h"

#include <array>
#include <random>

// Returns a random fault of up to three requests: an error status, a delay, or a reply that is malformed, cut off or
// missing.
inline server::Trouble anyTrouble(std::mt19937& random)
{
    using server::Trouble;
    const auto pick = [&random](int count) { return int(random() % unsigned(count)); };
    Trouble trouble { .times = 1 + pick(3) };
    switch (pick(5)) {
    case 0:
        trouble.status = 500;
        break;
    case 1:
        trouble.late = runtime::Millis(pick(8000));
        break;
    default:
        trouble.reply = std::array { Trouble::Malformed, Trouble::Cut, Trouble::None }[std::size_t(pick(3))];
    }
    return trouble;
}
