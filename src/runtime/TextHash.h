#pragma once

#include <cstddef>
#include <string_view>

namespace runtime {

// Hashes texts that come from outside. The hash differs in each process, so that nobody can prepare many texts with
// equal hashes to make a table slow.
struct TextHash {
    using is_transparent = void;

    std::size_t operator()(std::string_view text) const;
    std::size_t operator()(std::u32string_view text) const
    {
        return (*this)({ reinterpret_cast<const char*>(text.data()), text.size() * sizeof(char32_t) });
    }
};

}
