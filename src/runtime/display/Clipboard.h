#pragma once

#include <string>

namespace runtime {

// What the system's clipboard holds as text. Throws when the system refuses.
struct Clipboard {
    static std::string text();
    static void setText(const std::string& text);
    static void clear() { setText({}); }
};

}
