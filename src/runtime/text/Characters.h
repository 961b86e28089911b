#pragma once

#include <string>
#include <string_view>

namespace runtime {

// The first character that may be an accent or another mark on the letter before it.
constexpr char32_t FIRST_MARK = 0x300;

// Returns the characters of a text. A letter and its marks become a single character if there is one.
std::u32string toCharacters(std::string_view text);
std::string toUtf8(std::u32string_view characters);

// Puts invisible marks around a name or another text that is read from right to left, so that it doesn't change the
// order of what stands beside it. Returns any other text as it is.
std::string isolated(std::string_view text);

}
