#pragma once

#include "spare/Forward.h"

#include <cstdint>

namespace spare {

// Pseudo-random numbers that depend only on the seed, on every device and in every run. All generators read the same
// table, each from its own position.
class MathPseudoRandom {
public:
    explicit MathPseudoRandom(std::uint32_t seed = 0) { setRandomSeed(std::int32_t(seed)); }

    // The position in the table. The next number is the one after it.
    std::int32_t randomSeed() const { return std::int32_t(_index); }
    void setRandomSeed(std::int32_t seed);
    // Moves to a random position in the table.
    void randomize();

    // Returns the next number, from 0 to below 1.
    double pseudoRandom();
    double pseudoRandomNumber(double low = 0, double high = 1) { return pseudoRandom() * (high - low) + low; }
    // Returns an integer from low to high, both included.
    std::int32_t pseudoRandomInt(std::int32_t low = 0, std::int32_t high = 1);

private:
    std::uint32_t _index = 0;
};

}
