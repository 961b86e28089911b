#pragma once

#include <cstdint>

namespace runtime {

// How a colour is combined with the one beneath it. None replaces that one, and Erase removes it.
enum class Blend : std::uint8_t { Normal, None, Screen, Erase };

}
