#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace runtime {

// Texts are UTF-8. Lengths and positions that people or the server see count 16-bit units: a character beyond the
// basic plane counts as two.

// Returns the same bytes as a text.
inline std::string_view asText(std::span<const std::uint8_t> bytes)
{
    return { reinterpret_cast<const char*>(bytes.data()), bytes.size() };
}

// Reads the character at a position in bytes, before the end, and moves the position behind it. Damaged bytes read as
// U+FFFD, one at a time.
char32_t nextCharacter(std::string_view text, std::size_t& position);
void appendCharacter(std::string& text, char32_t character);

std::size_t length16(std::string_view text);
// Returns the text between two positions, which count 16-bit units. Leaves out a character that is only partly between
// them.
std::string_view slice16(std::string_view text, std::size_t from, std::size_t to = std::string_view::npos);

// Returns whether the character is a space, a tab, a line break or other white space.
bool isBlank(char32_t character);
std::string_view trim(std::string_view text);
std::string_view trimLeft(std::string_view text);

std::string toLower(std::string_view text);
std::string toUpper(std::string_view text);

}
