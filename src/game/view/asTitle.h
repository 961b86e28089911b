#pragma once

#include "runtime/Text.h"

namespace game {

// A text that is written in the middle of others, with a capital where it stands alone.
inline std::string asTitle(std::string_view text)
{
    return runtime::toUpper(runtime::slice16(text, 0, 1)).append(runtime::slice16(text, 1));
}

}
