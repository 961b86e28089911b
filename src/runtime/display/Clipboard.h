#pragma once

#include <string>

namespace runtime {

// The text on the system's clipboard. setText() throws if the system refuses.
struct Clipboard {
    static std::string text();
    static void setText(const std::string& text);
    static void clear() { setText({}); }
};

}
