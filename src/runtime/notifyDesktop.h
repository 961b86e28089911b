#pragma once

#include <string>

namespace runtime {

struct Notice {
    std::string program;
    std::string icon; // the path of its file
    std::string title;
    std::string text;
};

// Shows a notification on the desktop. Returns false if the desktop has none.
bool notifyDesktop(const Notice& notice);

}
