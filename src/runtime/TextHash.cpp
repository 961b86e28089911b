/*
 * Hashes a text in steps of eight bytes, each multiplied into the running hash with numbers drawn
 * at random once per process. Hashes must therefore not be stored or sent to another process.
 */
#include "runtime/TextHash.h"

#include <array>
#include <cstdint>
#include <cstring>
#include <random>

namespace runtime {

// Combines both halves of the product.
static std::uint64_t mix(std::uint64_t one, std::uint64_t other)
{
    __extension__ using Product = unsigned __int128;
    const Product product = Product(one) * other;
    return std::uint64_t(product) ^ std::uint64_t(product >> 64);
}

std::size_t TextHash::operator()(std::string_view text) const
{
    static const auto secret = [] {
        std::random_device random;
        std::array<std::uint64_t, 2> drawn {};
        // The lowest bit is set so that no number is zero, which as a factor would turn every
        // product into zero.
        for (auto& number : drawn)
            number = std::uint64_t(random()) << 32 | random() | 1;
        return drawn;
    }();
    std::uint64_t hash = secret[0] + text.size();
    // Leaves one to eight bytes of a text that isn't empty: 16 bytes take one turn here, 20 take
    // two.
    for (; text.size() > sizeof hash; text.remove_prefix(sizeof hash)) {
        std::uint64_t part = 0;
        std::memcpy(&part, text.data(), sizeof part);
        hash = mix(hash ^ part, secret[1]);
    }
    std::uint64_t rest = 0;
    // An empty text may have no address.
    if (!text.empty())
        std::memcpy(&rest, text.data(), text.size());
    return mix(mix(hash ^ rest, secret[1]), secret[0]);
}

}
