#pragma once

#include <cstdio>
#include <cstdlib>

// Of a random play: always the same, so that nobody gets a failure that another has caused. For more, give SEED.
inline unsigned seedOr(unsigned usual)
{
    const char* const given = std::getenv("SEED");
    const unsigned seed = given ? unsigned(std::strtoul(given, nullptr, 10)) : usual;
    std::printf("SEED=%u\n", seed);
    std::fflush(stdout);
    return seed;
}
