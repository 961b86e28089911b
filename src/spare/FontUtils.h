#pragma once

#include "core/Promise.h"
#include "spare/Forward.h"

namespace spare {

struct FontUtils {
    // Returns the first font that the program or the machine has, or else the last of the list.
    static std::string getFirstSupported(const std::vector<std::string>& fonts);
    static bool hasFont(const std::string& name);
    // Fails with "load.fileFailed": a package of fonts contains code, which is never loaded.
    static Promise<> loadFontOnSWF(
        const std::string& path, const std::string& className, const std::vector<std::string>& fontClassNames);
};

}
