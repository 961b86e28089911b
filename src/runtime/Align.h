#pragma once

#include <cstdint>

namespace runtime {

enum class HorizontalAlign : std::uint8_t { Left, Center, Right };
enum class VerticalAlign : std::uint8_t { Top, Center, Bottom };

// Return how much of the free space lies on the left of aligned content, or above it.
constexpr double before(HorizontalAlign align, double room) { return room * int(align) / 2; }
constexpr double before(VerticalAlign align, double room) { return room * int(align) / 2; }

}
