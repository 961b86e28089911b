/*
 * Searches texts for a set of lower-case words and masks them. check() and censor() both search a
 * lower-case copy through findFirst(), which leaves it to isWholeWord() to judge the neighbours of
 * a match. censor() then writes masks of equal length into the original text.
 */
#include "core/ObscenityFilter.h"

#include "core/ArrayUtils.h"
#include "runtime/Text.h"

namespace core {

static const std::vector<std::string> DEFAULT_WORDS_LIST {
#include "core/ObscenityWords.inc"
};
static constexpr std::string_view MASK_CHARS = "$#@!%&*";

ObscenityFilter::ObscenityFilter(const std::vector<std::string>& words)
{
    addWords(DEFAULT_WORDS_LIST);
    addWords(words);
}

void ObscenityFilter::addWords(const std::vector<std::string>& words) { _words.insert(words.begin(), words.end()); }

static bool isWholeWord(std::string_view text, std::size_t index, std::size_t length)
{
    // At index 0, index - 1 wraps to the largest number, which fails the size check, so the start
    // of the text counts as no letter.
    const auto isLetter = [&](std::size_t at) { return at < text.size() && text[at] >= 'a' && text[at] <= 'z'; };
    return !isLetter(index - 1) && !isLetter(index + length);
}

// Finds a word at or after a position. The text must be in lower case.
static std::size_t findFirst(std::string_view text, std::string_view word, std::size_t start, bool wholeWord)
{
    std::size_t found = text.find(word, start);
    // For "bad" in "badge bad", skips the match at 0 and returns 6.
    while (wholeWord && found != text.npos && !isWholeWord(text, found, word.size()))
        found = text.find(word, found + 1);
    return found;
}

bool ObscenityFilter::check(std::string_view text, bool wholeWord) const
{
    const std::string lower = toLower(text);
    return std::ranges::none_of(
        _words, [&](const std::string& word) { return findFirst(lower, word, 0, wholeWord) != lower.npos; });
}

static std::string getMask(std::size_t length)
{
    std::vector<char> signs(MASK_CHARS.begin(), MASK_CHARS.end());
    ArrayUtils::shuffle(signs);
    std::string mask;
    // Repeats the shuffled signs when they run out: with 7 signs, the eighth equals the first.
    while (mask.size() < length)
        mask += signs[mask.size() % signs.size()];
    return mask;
}

std::string ObscenityFilter::censor(std::string text) const
{
    // Changes only these letters, so that positions are the same in both texts.
    std::string lower = text;
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z')
            letter += 'a' - 'A';
    // The lower-case copy is never masked, so words that overlap an already masked one are still
    // found.
    for (const std::string& word : _words)
        for (auto at = findFirst(lower, word, 0, true); at != lower.npos; at = findFirst(lower, word, at + 1, true))
            text.replace(at, word.size(), getMask(word.size()));
    return text;
}

}
