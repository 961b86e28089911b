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
std::string join(std::span<const std::string> texts, std::string_view separator = ", ");
std::string ucfirst(std::string_view text);

// 5 and 2 give 05, -5 and 3 give -05.
std::string addZeros(double number, std::size_t finalLength);
// Without zeros at the end: 1.1, 3.
std::string roundNumber(double number, unsigned decimals = 2);
// 1,234,567.5
std::string numberFormat(double number, std::string_view decimal = ".", std::string_view group = ",");
// 999.50, 1.23K, 2.50M: cut, never rounded up.
std::string numberFormatShort(
    double number, std::string_view decimal = ".", std::string_view thousand = "K", std::string_view million = "M");

// Cuts what is longer. The suffix goes behind what is kept (1), before it (0), or between two parts of it.
std::string truncate(std::string_view text, std::size_t length, std::string_view suffix = "...", double position = 1);
// Fills up what is shorter, too.
std::string normalize(std::string_view text, std::size_t length, std::string_view filler = " ",
    std::string_view suffix = "...", double position = 1);

// Keys and values go in as they are, unless an encoder is given: encodeUri for values that may hold anything.
std::string addParametersToUrl(
    std::string url, const Value& parameters, const Fn<std::string(std::string_view)>& encoder = nullptr);
// The texts behind the question mark, by name. Throws a DataError for a broken escape.
Value getParametersFromUrl(std::string_view url);

// The host belongs to the path: club://match?id=5 has the path "match".
struct Url {
    std::string scheme;
    std::string path;
    Value params = Value::record();
};
Url parseUrl(std::string_view url);

// "+" before a number above 0.
std::string addPlus(double number);
inline std::string padNumber(double number, std::size_t length) { return addZeros(number, length); }
std::vector<std::string> wrap(std::vector<std::string> list, std::string_view prefix, std::string_view suffix = {});
// Every value in it, at any depth, becomes its text.
Value& stringifyValues(Value& value);
std::string htmlspecialchars(std::string_view text);
// [b], [u], [i], [color=#ff0000], [size=12], [big], [small], [center], [url=http://...] and [img] as HTML.
std::string BBCodeToHTML(std::string_view text);
std::string addSlashes(std::string_view text);
// Overlapping ones too.
std::size_t count(std::string_view haystack, std::string_view needle);

}
