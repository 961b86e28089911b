#pragma once

#include <string_view>

namespace runtime {

// As a dictionary of this device's language orders them: -1, 0 or 1.
int compareTexts(std::string_view one, std::string_view other);

}
