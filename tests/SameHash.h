#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <vector>

// Returns that many texts of 16 letters for which std::hash gives the same value. Anybody can compute such texts, since
// std::hash uses no secret.
inline std::vector<std::string> sameHash(std::size_t count)
{
    constexpr std::uint64_t FACTOR = 0xc6a4a7935bd1e995, SEED = 0xc70f6907, LETTERS = 0x0f0f0f0f0f0f0f0f;
    constexpr std::uint64_t BACK = [] { // the inverse of FACTOR
        std::uint64_t inverse = FACTOR;
        for (int i = 0; i < 6; ++i)
            inverse *= 2 - FACTOR * inverse;
        return inverse;
    }();
    const auto fold = [](std::uint64_t half) { return half ^ half >> 47; };
    const auto isPlain = [](std::uint64_t letters) {
        for (std::uint64_t rest = letters; rest; rest >>= 8)
            if (const char letter = char(rest); letter < '0' || letter > 'z' || letter == '\\' || letter == '=')
                return false;
        return letters >> 56 != 0;
    };
    std::vector<std::string> texts;
    for (std::uint64_t number = 0; texts.size() < count; number = ((number | ~LETTERS) + 1) & LETTERS) {
        const std::uint64_t first = 0x6060606060606060 + number;
        const std::uint64_t state = (SEED ^ 16 * FACTOR ^ fold(first * FACTOR) * FACTOR) * FACTOR;
        const std::uint64_t second = fold((state ^ 1) * BACK) * BACK;
        if ((second & 0x8080808080808080) || !isPlain(second))
            continue;
        std::string text(16, ' ');
        std::memcpy(text.data(), &first, 8);
        std::memcpy(text.data() + 8, &second, 8);
        texts.push_back(text);
    }
    return texts;
}
