#pragma once

#include "spare/Forward.h"

#include <cstdint>

namespace spare {

// Numbers that look like chance but follow from the seed, on every device and in every run. Each one walks the same
// table from its own place.
class MathPseudoRandom {
public:
    explicit MathPseudoRandom(std::uint32_t seed = 0) { setRandomSeed(std::int32_t(seed)); }

    // The place in the table; the next number stands behind it.
    std::int32_t randomSeed() const { return std::int32_t(_index); }
    void setRandomSeed(std::int32_t seed);
    // To a place left to chance.
    void randomize();

    double pseudoRandom();
    double pseudoRandomNumber(double low = 0, double high = 1) { return pseudoRandom() * (high - low) + low; }
    // Both ends included.
    std::int32_t pseudoRandomInt(std::int32_t low = 0, std::int32_t high = 1);

private:
    std::uint32_t _index = 0;
};

}
