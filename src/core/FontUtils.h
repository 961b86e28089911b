#pragma once

#include <string>
#include <vector>

namespace core {

struct FontUtils {
    // Returns the first font that the program has, or else the last of the list.
    static std::string getFirstSupported(const std::vector<std::string>& fonts);
    static bool hasFont(const std::string& name);
};

}
