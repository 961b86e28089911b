#pragma once

#include <string>

namespace runtime {

struct Notice {
    std::string program;
    std::string icon; // the path of its file
    std::string title;
    std::string text;
};

// Shows a notification on the desktop, and waits up to a second for its answer. Returns false if it wasn't shown.
bool notifyDesktop(const Notice& notice);

}
