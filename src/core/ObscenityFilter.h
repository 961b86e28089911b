#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace core {

// Finds the words that no name and no message may hold.
class ObscenityFilter {
public:
    // Beside the usual ones.
    explicit ObscenityFilter(const std::vector<std::string>& words = {});

    // In lower case: others never match.
    void addWords(const std::vector<std::string>& words);

    // True for a clean text. Whole words end where no letter from a to z follows.
    bool check(std::string_view text, bool wholeWord = false) const;
    // The text with signs in the place of each such word.
    std::string censor(std::string text) const;

private:
    std::set<std::string> _words;
};

}
