#pragma once

#include <string>
#include <string_view>

// One argument of a shell's command, whatever stands in it.
inline std::string forShell(std::string_view argument)
{
    std::string text = "'";
    for (const char letter : argument)
        text += letter == '\'' ? std::string("'\\''") : std::string(1, letter);
    return text + "'";
}
