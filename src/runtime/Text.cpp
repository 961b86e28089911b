/*
 * Decodes and encodes UTF-8 one character at a time, and builds measuring, slicing, trimming and
 * case mapping on that. The loops walk forward with nextCharacter(), which moves the position by
 * at least one byte per call, so they end on damaged input too. Slices and trimmed texts are views
 * into the caller's bytes and must not outlive them.
 */
#include "runtime/Text.h"

#include <algorithm>
#include <clocale>
#include <cwctype>

namespace runtime {

static constexpr char32_t DAMAGED = 0xFFFD;

// Steps over the first byte at once, but over the others only when the whole character is valid.
// In the bytes E2 82 41, both E2 and 82 read as U+FFFD, and 41 is still found as "A".
char32_t nextCharacter(std::string_view text, std::size_t& position)
{
    const auto first = std::uint8_t(text[position++]);
    if (first < 0x80)
        return first;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || position + std::size_t(more) > text.size())
        return DAMAGED;
    // Keeps the low five, four or three bits of the first byte, for one, two or three more bytes.
    // E2 82 AC gives 2, then 0x82, then 0x20AC.
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        const auto byte = std::uint8_t(text[position + std::size_t(i)]);
        if ((byte & 0xC0) != 0x80)
            return DAMAGED;
        character = character << 6 | (byte & 0x3F);
    }
    // Rejects characters that are written longer than needed, half of a pair, or beyond the last one.
    constexpr char32_t least[] { 0, 0x80, 0x800, 0x10000 };
    if (character < least[more] || (character >= 0xD800 && character < 0xE000) || character > 0x10FFFF)
        return DAMAGED;
    position += std::size_t(more);
    return character;
}

void appendCharacter(std::string& text, char32_t character)
{
    const auto rest = [&](int shift) { text += char(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) {
        text += char(character);
    } else if (character < 0x800) {
        text += char(0xC0 | character >> 6);
        rest(0);
    } else if (character < 0x10000) {
        text += char(0xE0 | character >> 12);
        rest(6);
        rest(0);
    } else {
        text += char(0xF0 | character >> 18);
        rest(12);
        rest(6);
        rest(0);
    }
}

static std::size_t units(char32_t character) { return character >= 0x10000 ? 2 : 1; }

std::size_t length16(std::string_view text)
{
    std::size_t length = 0;
    for (std::size_t at = 0; at < text.size();)
        length += units(nextCharacter(text, at));
    return length;
}

std::string_view slice16(std::string_view text, std::size_t from, std::size_t to)
{
    // These values yield an empty view if no character fits. With a two-unit character between "a"
    // and "b", the units 2 to 4 give "b", and 0 to 2 give "a".
    std::size_t start = text.size(), end = 0;
    for (std::size_t at = 0, unit = 0; at < text.size();) {
        const std::size_t here = at;
        const std::size_t behind = unit + units(nextCharacter(text, at));
        if (behind > to)
            break;
        if (unit >= from) {
            start = std::min(start, here);
            end = at;
        }
        unit = behind;
    }
    return start < end ? text.substr(start, end - start) : std::string_view();
}

bool isBlank(char32_t character)
{
    return (character >= 9 && character <= 13) || character == ' ' || character == 0xA0 || character == 0x1680
        || (character >= 0x2000 && character <= 0x200A) || character == 0x2028 || character == 0x2029
        || character == 0x202F || character == 0x205F || character == 0x3000 || character == 0xFEFF;
}

std::string_view trimLeft(std::string_view text)
{
    std::size_t start = 0;
    // The start moves only after a blank has been read, so it stays in front of the first other
    // character.
    for (std::size_t at = 0; at < text.size() && isBlank(nextCharacter(text, at));)
        start = at;
    return text.substr(start);
}

std::string_view trim(std::string_view text)
{
    text = trimLeft(text);
    std::size_t end = 0;
    for (std::size_t at = 0; at < text.size();)
        if (!isBlank(nextCharacter(text, at)))
            end = at;
    return text.substr(0, end);
}

// Maps one character to exactly one, so a change of case that needs two letters is not made. A
// damaged byte becomes the three bytes of U+FFFD, so the result can outgrow the reserved size.
template <class F> static std::string mapped(std::string_view text, F&& map)
{
    static const locale_t locale = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string result;
    result.reserve(text.size());
    for (std::size_t at = 0; at < text.size();)
        appendCharacter(result, char32_t(map(wint_t(nextCharacter(text, at)), locale)));
    return result;
}

std::string toLower(std::string_view text) { return mapped(text, towlower_l); }
std::string toUpper(std::string_view text) { return mapped(text, towupper_l); }

}
