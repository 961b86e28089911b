#pragma once

#include <cstdint>

namespace runtime {

enum class HorizontalAlign : std::uint8_t { Left, Center, Right };
enum class VerticalAlign : std::uint8_t { Top, Center, Bottom };

// What is left of the room before something so aligned.
constexpr double before(HorizontalAlign align, double left) { return left * int(align) / 2; }
constexpr double before(VerticalAlign align, double left) { return left * int(align) / 2; }

}
