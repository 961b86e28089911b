#pragma once

#include <cmath>
#include <cstdint>
#include <string>
#include <string_view>

namespace runtime {

// Returns whether the number is neither NaN nor 0.
inline bool isSet(double number) { return number < 0 || number > 0; }

// Returns the nearest whole number, halves upwards: -2.5 gives -2.
double nearest(double number);

// Cuts a number to a whole one and wraps it to 32 bits. Returns 0 for NaN and infinities.
std::int32_t toInt(double number);
inline std::uint32_t toUint(double number) { return std::uint32_t(toInt(number)); }

// Cuts a number to a whole one and returns its half, rounded down: -5 gives -3.
inline std::int32_t half(double number) { return toInt(number) >> 1; }

// Returns the shortest decimal that reads back as the same number: 12, 0.5, 1e+21, 1e-7, NaN, Infinity.
std::string toText(double number);

// Reads the whole number at the start of a text, wrapped to 32 bits. Returns 0 if there are no digits.
std::int32_t parseInt(std::string_view text);
// Reads the number at the start of a text. Returns NaN if there is none.
double parseFloat(std::string_view text);
// Reads a text that must be nothing but a number: "" is 0, "0x10" is 16, "5 cm" is NaN.
double toNumber(std::string_view text);

}
