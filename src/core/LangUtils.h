#pragma once

#include "core/Forward.h"

#include <string>
#include <string_view>

// Writes labels, numbers and dates by the rules of a language.
namespace core::LangUtils {

// Returns "Bears:" or "Bears: Well played!".
std::string titled(const Lang& lang, std::string_view title, std::string_view text = {});
// Like titled(), with the text of a key as the title.
std::string label(const Lang& lang, std::string_view key, std::string_view value = {});
// 19.59, without trailing zeros.
std::string rounded(const Lang& lang, double number, unsigned decimals = 2);
// $5,000
std::string money(const Lang& lang, double amount);
// 35% for the number 35
std::string percent(const Lang& lang, double number);
std::string percentSign(const Lang& lang);
// Returns the text of a key with the number in it. Prefers the text whose key has the number added, such as "fans.1".
std::string count(const Lang& lang, const std::string& key, double number);
// 14th
std::string place(const Lang& lang, double number);
// Returns "/h" for "h". Other units of time are "d", "m" and "s".
std::string per(const Lang& lang, const std::string& unit);
// A date without its year: Jun 15. The timestamp is in milliseconds since 1970.
std::string day(const Lang& lang, double timestamp);

}
