/*
 * Converts between UTF-8 and characters, and isolates text that is read from right to left.
 */
#include "runtime/text/Characters.h"

#include "runtime/Text.h"

#include <fribidi.h>
#include <hb.h>

namespace runtime {

std::u32string toCharacters(std::string_view text)
{
    std::u32string characters;
    characters.reserve(text.size());
    for (std::size_t at = 0; at < text.size();) {
        const char32_t next = nextCharacter(text, at);
        hb_codepoint_t joined = 0;
        // Joining with the last character handles several marks in turn: U+0065 and U+0301 become
        // U+00E9, which the next mark may change again.
        if (next >= FIRST_MARK && !characters.empty()
            && hb_unicode_compose(hb_unicode_funcs_get_default(), characters.back(), next, &joined))
            characters.back() = joined;
        else
            characters += next;
    }
    return characters;
}

std::string toUtf8(std::u32string_view characters)
{
    std::string text;
    for (const char32_t character : characters)
        appendCharacter(text, character);
    return text;
}

std::string isolated(std::string_view text)
{
    // A single such character anywhere is enough to wrap the whole text.
    for (std::size_t at = 0; at < text.size();)
        if (FRIBIDI_IS_RTL(fribidi_get_bidi_type(nextCharacter(text, at))))
            return "\u2068" + std::string(text) + "\u2069";
    return std::string(text);
}

}
