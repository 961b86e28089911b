#include "server/club/Names.h"

#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "server/store/Store.h"

#include <unicode/normalizer2.h>
#include <unicode/uchar.h>
#include <unicode/uspoof.h>

#include <algorithm>
#include <memory>

namespace server {

// True for invisible characters that some scripts and emoji need between other characters. At the start of a text they
// do nothing.
static bool joins(char32_t character)
{
    constexpr char32_t NON_JOINER = 0x200C, JOINER = 0x200D, FIRST_VARIATION = 0xFE00, LAST_VARIATION = 0xFE0F;
    return character == NON_JOINER || character == JOINER
        || (character >= FIRST_VARIATION && character <= LAST_VARIATION);
}

static bool isSpace(char32_t character)
{
    constexpr char32_t EMPTY_BRAILLE = 0x2800;
    const auto code = UChar32(character);
    return u_isUWhiteSpace(code) || u_charType(code) == U_CONTROL_CHAR || character == EMPTY_BRAILLE;
}

std::string readable(std::string_view written)
{
    constexpr int MOST_MARKS = 5; // on one letter, as in Tibetan; a higher pile would cover other lines
    std::string text;
    bool hasGap = false;
    int marks = 0;
    for (std::size_t at = 0; at < written.size();) {
        const char32_t character = nextCharacter(written, at);
        if (joins(character) ? text.empty()
                             : u_hasBinaryProperty(UChar32(character), UCHAR_DEFAULT_IGNORABLE_CODE_POINT))
            continue;
        if (isSpace(character)) {
            hasGap = !text.empty();
            continue;
        }
        if (!joins(character))
            marks = U_GET_GC_MASK(UChar32(character)) & (U_GC_MN_MASK | U_GC_ME_MASK) ? marks + 1 : 0;
        if (marks > MOST_MARKS)
            continue;
        if (std::exchange(hasGap, false))
            text += ' ';
        appendCharacter(text, character);
    }
    return text;
}

static icu::UnicodeString withoutCase(const icu::UnicodeString& text)
{
    UErrorCode error = U_ZERO_ERROR;
    static const auto* const folding = icu::Normalizer2::getNFKCCasefoldInstance(error);
    return folding ? folding->normalize(text, error) : text;
}

// Returns the same text for all texts whose letters look alike.
static icu::UnicodeString shapeOf(const icu::UnicodeString& text)
{
    UErrorCode error = U_ZERO_ERROR;
    static const std::unique_ptr<USpoofChecker, decltype(&uspoof_close)> checker(uspoof_open(&error), uspoof_close);
    icu::UnicodeString shape;
    if (checker)
        uspoof_getSkeletonUnicodeString(checker.get(), 0, text, shape, &error);
    return checker && U_SUCCESS(error) ? shape : text;
}

// Returns the keys by which names are compared. Two names are the same when they share a key. Case and shape are
// removed in both orders, because a capital can look like a different small letter. Older servers only stored the name
// itself.
static std::vector<std::string> looksOf(const std::string& name)
{
    const auto text = icu::UnicodeString::fromUTF8(name);
    std::vector<std::string> looks { name };
    for (const auto& look : { shapeOf(withoutCase(text)), withoutCase(shapeOf(text)) }) {
        std::string key;
        look.toUTF8String(key);
        if (!std::ranges::count(looks, key))
            looks.push_back(key);
    }
    return looks;
}

int Names::ownerOf(const std::string& name, int besides) const
{
    for (const auto& look : looksOf(name))
        if (const int owner = toInt(_store.load(_kind, look).number(0)); owner && owner != besides)
            return owner;
    return 0;
}

void Names::add(const std::string& name, int owner)
{
    for (const auto& look : looksOf(name))
        _store.save(_kind, look, owner);
}

void Names::remove(const std::string& name, int owner)
{
    for (const auto& look : looksOf(name))
        if (_store.load(_kind, look) == Value(owner))
            _store.remove(_kind, look);
}

}
