#pragma once

#include <string>
#include <string_view>

// Quotes a text as a single argument of a shell command.
inline std::string forShell(std::string_view argument)
{
    std::string text = "'";
    for (const char letter : argument)
        text += letter == '\'' ? std::string("'\\''") : std::string(1, letter);
    return text + "'";
}
