#pragma once

#include <cstddef>
#include <string_view>

namespace runtime {

// For tables of texts that come from outside. It differs in each process, so nobody can make up texts that all fall on
// the same place, where finding one would mean looking at all of them.
struct TextHash {
    using is_transparent = void;

    std::size_t operator()(std::string_view text) const;
    std::size_t operator()(std::u32string_view text) const
    {
        return (*this)({ reinterpret_cast<const char*>(text.data()), text.size() * sizeof(char32_t) });
    }
};

}
