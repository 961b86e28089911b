#pragma once

#include <string>
#include <vector>

namespace core {

struct FontUtils {
    // The last one when the program has none of them.
    static std::string getFirstSupported(const std::vector<std::string>& fonts);
    static bool hasFont(const std::string& name);
};

}
