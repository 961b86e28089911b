#pragma once

#include <string>
#include <string_view>

namespace runtime {

// Characters below this one are no accents or other marks on the letter before them.
constexpr char32_t FIRST_MARK = 0x300;

// A text as its characters, a letter and its marks joined into one where there is one.
std::u32string toCharacters(std::string_view text);
std::string toUtf8(std::u32string_view characters);

}
