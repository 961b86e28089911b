#pragma once

#include <cmath>
#include <cstdint>
#include <string>
#include <string_view>

namespace runtime {

// Neither NaN nor 0.
inline bool isSet(double number) { return number < 0 || number > 0; }

// The nearest whole number, halves upwards: -2.5 gives -2.
double nearest(double number);

// Cut to a whole number and wrapped to 32 bits; 0 for NaN and infinities.
std::int32_t toInt(double number);
inline std::uint32_t toUint(double number) { return std::uint32_t(toInt(number)); }

// Half of the number cut to a whole one, downwards: -5 gives -3.
inline std::int32_t half(double number) { return toInt(number) >> 1; }

// The shortest decimal that reads back as the same number: 12, 0.5, 1e+21, 1e-7, NaN, Infinity.
std::string toText(double number);

// The whole number at the start of a text, wrapped to 32 bits; 0 without digits.
std::int32_t parseInt(std::string_view text);
// The number at the start of a text, NaN without one.
double parseFloat(std::string_view text);
// The number that the whole text is: "" is 0, "0x10" is 16, "5 cm" is NaN.
double toNumber(std::string_view text);

}
