#pragma once

#include <cstdlib>

// How often a test repeats what it does with chance. With ROUNDS=20 in the environment it does so twenty times as
// often.
inline int rounds(int usual)
{
    const char* times = std::getenv("ROUNDS");
    return usual * (times ? std::atoi(times) : 1);
}
