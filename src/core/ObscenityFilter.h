#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace core {

// Finds words that are forbidden in names and messages.
class ObscenityFilter {
public:
    // Forbids these words in addition to the default ones.
    explicit ObscenityFilter(const std::vector<std::string>& words = {});

    // Words must be in lower case: others never match.
    void addWords(const std::vector<std::string>& words);

    // Returns true for a clean text. With wholeWord, a word counts only if no letter from a to z stands right before or
    // after it.
    bool check(std::string_view text, bool wholeWord = false) const;
    // Returns the text with signs in place of each forbidden word. Leaves forbidden words within longer ones.
    std::string censor(std::string text) const;

private:
    std::set<std::string> _words;
};

}
