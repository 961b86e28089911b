#pragma once

#include <cstdio>
#include <cstdlib>

// Returns the seed of a random test. It is always the same, so that nobody sees a failure that somebody else has
// caused, unless SEED in the environment gives another one.
inline unsigned seedOr(unsigned usual)
{
    const char* const given = std::getenv("SEED");
    const unsigned seed = given ? unsigned(std::strtoul(given, nullptr, 10)) : usual;
    std::printf("SEED=%u\n", seed);
    std::fflush(stdout);
    return seed;
}
