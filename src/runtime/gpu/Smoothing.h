#pragma once

#include <cstdint>

namespace runtime {

// How a texture is stretched. Trilinear takes smaller copies of a picture that is shrunk.
enum class Smoothing : std::uint8_t { None, Bilinear, Trilinear };

}
