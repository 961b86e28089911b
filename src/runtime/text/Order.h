#pragma once

#include <string_view>

namespace runtime {

// Compares two texts by the alphabet of this device's language, and returns -1, 0 or 1.
int compareTexts(std::string_view one, std::string_view other);

}
