#pragma once

#include <cstdint>

namespace runtime {

// How a colour is combined with the one beneath it.
enum class Blend : std::uint8_t { Normal, None, Screen, Erase };

}
