#pragma once

#include <cstdlib>

// Returns how often a random test repeats: the usual number, or twenty times as often with ROUNDS=20 in the
// environment.
inline int rounds(int usual)
{
    const char* times = std::getenv("ROUNDS");
    return usual * (times ? std::atoi(times) : 1);
}
