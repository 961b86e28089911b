#pragma once

#include "core/Forward.h"

#include <string>
#include <string_view>

// What stands beside the texts of a language, written in its way.
namespace core::LangUtils {

// "Bears:" and "Bears: Well played!".
std::string titled(const Lang& lang, std::string_view title, std::string_view text = {});
// The same with the text of a key as title.
std::string label(const Lang& lang, std::string_view key, std::string_view value = {});
// 19.59, without zeros at the end.
std::string rounded(const Lang& lang, double number, unsigned decimals = 2);
// $5,000
std::string money(const Lang& lang, double amount);
// 35%
std::string percent(const Lang& lang, double number);
std::string percentSign(const Lang& lang);
// So many things: the text of this key, or for a single one that of the key with ".1" behind it.
std::string count(const Lang& lang, const std::string& key, double number);
// 14th
std::string place(const Lang& lang, double number);
// For each of a unit of time, which is "d", "h", "m" or "s": /h.
std::string per(const Lang& lang, const std::string& unit);
// A day of about this year: Jun 15.
std::string day(const Lang& lang, double timestamp);

}
