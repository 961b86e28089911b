/*
 * Converts between numbers and text and rounds or wraps doubles to whole numbers. parseFloat() and
 * toNumber() share takeFloat(), which cuts what it has read off the text: the first ignores the
 * rest, the second demands that there is none. Failed reading gives NaN, except in parseInt(),
 * which gives 0.
 */
#include "runtime/Numbers.h"

#include "runtime/Text.h"

#include <charconv>
#include <limits>

namespace runtime {

static constexpr double NOT_A_NUMBER = std::numeric_limits<double>::quiet_NaN();
static constexpr double INFINITE = std::numeric_limits<double>::infinity();

double nearest(double number)
{
    // Adding 0.5 before std::floor would go wrong for 0.49999999999999994, whose sum is rounded to
    // 1. NaN and infinities come out unchanged.
    const double below = std::floor(number);
    return number - below < 0.5 ? below : std::ceil(number);
}

std::int32_t toInt(double number)
{
    // A direct cast is defined only within the range. NaN fails the comparison and goes on to the
    // next check.
    if (std::abs(number) < 0x1p31)
        return std::int32_t(number);
    if (!std::isfinite(number))
        return 0;
    // The remainder is exact and fits into 64 bits, and the unsigned step wraps it: 3000000000
    // gives -1294967296.
    return std::int32_t(std::uint32_t(std::int64_t(std::fmod(number, 0x1p32))));
}

std::string toText(double number)
{
    char buffer[40];
    // Below 2^53, whole numbers are written as integers. This includes -0, which gives "0".
    if (std::abs(number) < 0x1p53 && number == std::trunc(number))
        return { buffer, std::to_chars(buffer, std::end(buffer), std::int64_t(number)).ptr };
    if (std::isnan(number))
        return "NaN";
    if (std::isinf(number))
        return number < 0 ? "-Infinity" : "Infinity";

    // std::to_chars writes 1.234e+05.
    const char* end = std::to_chars(buffer, std::end(buffer), std::abs(number), std::chars_format::scientific).ptr;
    const std::string_view written(buffer, end);
    const std::size_t mark = written.find('e');
    // Collects the digits without the point: 1.234e+05 gives "1234" and exponent 5. Without a
    // fraction, the "e" is at index 1 and there is nothing to add.
    std::string digits(written.substr(0, 1));
    if (mark > 2)
        digits += written.substr(2, mark - 2);
    int exponent = 0;
    // Starts behind the sign, because std::from_chars doesn't accept a plus.
    std::from_chars(buffer + mark + 2, end, exponent);
    if (buffer[mark + 1] == '-')
        exponent = -exponent;

    std::string text = number < 0 ? "-" : "";
    const int length = int(digits.size());
    if (exponent >= 21 || exponent < -6) {
        text += digits[0];
        if (length > 1)
            text.append(".").append(digits, 1);
        return text.append(exponent < 0 ? "e-" : "e+").append(std::to_string(std::abs(exponent)));
    }
    // 1.23e-03 gets two zeros after the point: 0.00123.
    if (exponent < 0)
        return text.append("0.").append(std::size_t(-exponent - 1), '0').append(digits);
    // The digits end before the point, so zeros fill up: 1.2e+20 has two digits and gets 19 zeros.
    if (length <= exponent + 1)
        return text.append(digits).append(std::size_t(exponent + 1 - length), '0');
    // 1.2345e+03 has its point after four digits: 1234.5.
    return text.append(digits.insert(std::size_t(exponent + 1), "."));
}

std::int32_t parseInt(std::string_view text)
{
    text = trimLeft(text);
    const bool negative = text.starts_with('-');
    if (negative || text.starts_with('+'))
        text.remove_prefix(1);
    // Unsigned, so that too many digits wrap around instead of overflowing: "4294967297" gives 1.
    std::uint32_t number = 0;
    for (; !text.empty() && text[0] >= '0' && text[0] <= '9'; text.remove_prefix(1))
        number = number * 10 + std::uint32_t(text[0] - '0');
    return std::int32_t(negative ? 0 - number : number);
}

// Reads the number at the start of a text and removes it from the text.
static double takeFloat(std::string_view& text)
{
    std::string_view rest = text;
    const bool negative = rest.starts_with('-');
    if (negative || rest.starts_with('+'))
        rest.remove_prefix(1);
    double number = NOT_A_NUMBER;
    if (rest.starts_with("Infinity")) {
        number = INFINITE;
        rest.remove_prefix(8);
    } else if (!rest.empty() && (rest[0] == '.' || (rest[0] >= '0' && rest[0] <= '9'))) {
        // The check of the first character keeps out what std::from_chars would accept as well:
        // "inf", "nan" and a second minus.
        const char* const end = rest.data() + rest.size();
        const auto [behind, error] = std::from_chars(rest.data(), end, number);
        if (error == std::errc::invalid_argument)
            return NOT_A_NUMBER;
        // std::from_chars does not set a number that is too large or too small.
        if (error == std::errc::result_out_of_range)
            number = std::strtod(std::string(rest.data(), behind).c_str(), nullptr);
        rest.remove_prefix(std::size_t(behind - rest.data()));
    } else {
        return NOT_A_NUMBER;
    }
    text = rest;
    return negative ? -number : number;
}

double parseFloat(std::string_view text)
{
    text = trimLeft(text);
    return takeFloat(text);
}

double toNumber(std::string_view text)
{
    text = trim(text);
    if (text.empty())
        return 0;
    if (text.starts_with("0x") || text.starts_with("0X")) {
        std::uint64_t number = 0;
        const char* const end = text.data() + text.size();
        const auto [behind, error] = std::from_chars(text.data() + 2, end, number, 16);
        // Fails for "0x" without digits, for other characters behind them and for more than 64
        // bits.
        return error == std::errc() && behind == end ? double(number) : NOT_A_NUMBER;
    }
    const double number = takeFloat(text);
    // After a failure, takeFloat() has left the text as it was, so it isn't empty and the result
    // is NaN.
    return text.empty() ? number : NOT_A_NUMBER;
}

}
