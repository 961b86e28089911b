#pragma once

#include <string>

namespace runtime {

struct Notice {
    std::string program;
    std::string icon; // its file
    std::string title;
    std::string text;
};

// Shows it where the desktop shows those of all programs. False when nothing there takes any.
bool notifyDesktop(const Notice& notice);

}
