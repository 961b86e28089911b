/*
 * Turns titles, numbers and dates into display text through the texts of a Lang. Where a text
 * takes a number, it gets the form that lang.number() wrote, and the same form picks the key of a
 * special case. If the colon, money, percent or date text is missing, a built-in form is used.
 */
#include "core/LangUtils.h"

#include "core/Lang.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "runtime/text/Characters.h"

#include <cmath>

namespace core::LangUtils {

std::string titled(const Lang& lang, std::string_view title, std::string_view text)
{
    auto all = isolated(title) + lang.st(":", "lib.general.colon");
    return text.empty() ? all : all.append(" ").append(isolated(text));
}

std::string label(const Lang& lang, std::string_view key, std::string_view value)
{
    return titled(lang, lang.t(key), value);
}

std::string rounded(const Lang& lang, double number, unsigned decimals)
{
    return lang.number(Value(StringUtils::roundNumber(number, decimals)).toNumber());
}

std::string money(const Lang& lang, double amount)
{
    // The sign is taken off and put before the whole text, so that -5000 without a money text
    // gives "-5,000$".
    const auto number = lang.number(std::abs(amount));
    return (amount < 0 ? "-" : "")
        + (lang.has("lib.number.money") ? lang.t("lib.number.money", { { "n", number } }) : number + "$");
}

std::string percent(const Lang& lang, double number) { return lang.number(number) + percentSign(lang); }

std::string percentSign(const Lang& lang) { return lang.st("%", "lib.number.percent"); }

std::string count(const Lang& lang, const std::string& key, double number)
{
    const auto text = lang.number(number);
    // The key has the number as written, so with English separators 1000 looks for the key ending
    // in ".1,000".
    return lang.or_(key + "." + text, key, { { "n", text } });
}

std::string place(const Lang& lang, double number)
{
    const auto text = lang.number(number);
    return lang.or_("lib.number.ordinal." + text, "lib.number.ordinal", { { "n", text } });
}

std::string per(const Lang& lang, const std::string& unit)
{
    return "/" + std::string(StringUtils::trim(lang.t("lib.time." + unit)));
}

std::string day(const Lang& lang, double timestamp)
{
    const auto month = TimeUtils::date(timestamp, "n");
    // Without a month or a date pattern, the day and month are written as plain numbers.
    if (month.empty() || !lang.has("lib.time.date"))
        return TimeUtils::date(timestamp, "d/m");
    const auto number = TimeUtils::date(timestamp, "j");
    return lang.or_("lib.time.date." + number, "lib.time.date",
        { { "day", number }, { "month", lang.t("lib.time.month." + month) } });
}

}
