#pragma once

#include <cstdint>

namespace runtime {

enum class HorizontalAlign : std::uint8_t { Left, Center, Right };
enum class VerticalAlign : std::uint8_t { Top, Center, Bottom };

// Returns the space in front of aligned content, given all the free space.
constexpr double before(HorizontalAlign align, double left) { return left * int(align) / 2; }
constexpr double before(VerticalAlign align, double left) { return left * int(align) / 2; }

}
