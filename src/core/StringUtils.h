#pragma once

#include "core/Forward.h"
#include "runtime/Fn.h"
#include "runtime/Text.h"
#include "runtime/Value.h"

#include <span>

// Lengths count 16-bit units.
namespace core::StringUtils {

using runtime::trim;
std::string repeat(std::string_view text, int times);
// Leaves out empty texts at the beginning.
std::string join(std::span<const std::string> texts, std::string_view separator = ", ");
std::string ucfirst(std::string_view text);

// The length includes the sign: 5 and 2 give 05, -5 and 3 give -05.
std::string addZeros(double number, std::size_t finalLength);
// Rounds a number and writes it without trailing zeros: 1.1, 3.
std::string roundNumber(double number, unsigned decimals = 2);
// 1,234,567.5, with all decimals
std::string numberFormat(double number, std::string_view decimal = ".", std::string_view group = ",");
// 999.50, 1.23K, 2M: cut, never rounded up.
std::string numberFormatShort(
    double number, std::string_view decimal = ".", std::string_view thousand = "K", std::string_view million = "M");

// Cuts a text that is too long to this length, with the suffix, which is never cut itself. The suffix stands after the
// rest of the text (position 1) or before it (0). Other positions, such as 0.5 for the middle, may miss the length.
std::string truncate(std::string_view text, std::size_t length, std::string_view suffix = "...", double position = 1);
// Like truncate(), but also fills up the end of a text that is too short with `filler`, which is one character.
std::string normalize(std::string_view text, std::size_t length, std::string_view filler = " ",
    std::string_view suffix = "...", double position = 1);

// Values pass through the encoder, if there is one. Use encodeUri for values that may hold special characters.
std::string addParametersToUrl(
    std::string url, const Value& parameters, const Fn<std::string(std::string_view)>& encoder = nullptr);
// Returns the parameters after the question mark or, without one, after the last slash. Throws a DataError for a broken
// escape.
Value getParametersFromUrl(std::string_view url);

// The host belongs to the path: club://match?id=5 has the path "match". A text without "://" is taken as the scheme.
struct Url {
    std::string scheme;
    std::string path;
    Value params = Value::record();
};
Url parseUrl(std::string_view url);

// Writes a number, with "+" before a positive one.
std::string addPlus(double number);
inline std::string padNumber(double number, std::size_t length) { return addZeros(number, length); }
// Puts the prefix before each text, and the suffix after it.
std::vector<std::string> wrap(std::vector<std::string> list, std::string_view prefix, std::string_view suffix = {});
// Replaces every value in a list or record, at any depth, by its text.
Value& stringifyValues(Value& value);
// Escapes < and > only.
std::string htmlspecialchars(std::string_view text);
// Turns [b], [u], [i], [color=#ff0000], [size=12], [big], [small], [center], [url=http://...] and [img] into HTML.
// Escapes < and > in the text, and turns line ends into <br/>.
std::string BBCodeToHTML(std::string_view text);
// Puts a backslash before each double quote.
std::string addSlashes(std::string_view text);
// Counts overlapping matches, too.
std::size_t count(std::string_view haystack, std::string_view needle);

}
