#pragma once

#include <cstdlib>

// Returns how often a test repeats what it does at random. ROUNDS=20 in the environment makes that twenty times as
// often.
inline int rounds(int usual)
{
    const char* times = std::getenv("ROUNDS");
    return usual * (times ? std::atoi(times) : 1);
}
