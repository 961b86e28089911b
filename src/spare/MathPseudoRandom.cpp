/*
 * Steps an index through a fixed table, so equal seeds give equal sequences, which repeat after
 * SIZE numbers.
 */
#include "spare/MathPseudoRandom.h"

#include "core/MathUtils.h"
#include "runtime/Numbers.h"

#include <cstdlib>
#include <iterator>

namespace spare {

// Fractions of 2^31. These values must never change, or replays would differ.
static constexpr std::uint32_t TABLE[] {
#include "spare/MathPseudoRandom.inc"
};
static constexpr std::uint32_t SIZE = std::size(TABLE);

// The 64-bit step is needed because the absolute value of the lowest int32 doesn't fit in 32 bits.
// Seeds 5 and -5 start at the same place.
void MathPseudoRandom::setRandomSeed(std::int32_t seed) { _index = std::uint32_t(std::abs(std::int64_t(seed)) % SIZE); }

void MathPseudoRandom::randomize() { _index = std::uint32_t(MathUtils::random() * SIZE); }

double MathPseudoRandom::pseudoRandom()
{
    _index = _index + 1 < SIZE ? _index + 1 : 0;
    return TABLE[_index] * 0x1p-31;
}

std::int32_t MathPseudoRandom::pseudoRandomInt(std::int32_t low, std::int32_t high)
{
    // With low 1 and high 6, a draw of 0.5 gives trunc(0.5 * 6) + 1 = 4. The count is a double, so
    // a wide range can't overflow.
    return toInt(std::trunc(pseudoRandom() * (1 + double(high) - low)) + low);
}

}
