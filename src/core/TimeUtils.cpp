/*
 * Turns durations and dates into text, and reads the two clocks of the current loop. A duration
 * format goes through compile(), which cuts it into pieces of fixed text and a token; the
 * formatter walks these pieces for each duration, and time() keeps one formatter per format and
 * thread. Dates go through localTime(), which date() and getDeltaDays() call only after hasDate()
 * has accepted the timestamp. clock() needs no format and builds its text from the right.
 */
#include "core/TimeUtils.h"

#include "runtime/Loop.h"
#include "runtime/Numbers.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <ctime>
#include <map>
#include <vector>

namespace core::TimeUtils {

constexpr double SECOND = 1000, MINUTE = 60 * SECOND, HOUR = 60 * MINUTE, DAY = 24 * HOUR;
// Longer than the spans in use, so that fmod() by it returns the span unchanged: {H} shows 30
// hours as 30, while {h} shows 06.
constexpr double FOR_EVER = 1e300;

double now() { return Loop::current().clock().now(); }
double now2() { return Loop::current().clock().steadyNow(); }

// Cuts the fraction off and fills up with zeros: 7.9 with 2 digits gives 07. A longer number keeps
// all its digits.
static std::string padded(double number, std::size_t digits)
{
    const auto text = toText(std::floor(number));
    // The sizes are compared first because their difference is unsigned and would wrap around.
    return text.size() < digits ? std::string(digits - text.size(), '0') + text : text;
}

namespace {

    // A placeholder for the number of units within the next larger unit.
    struct Token {
        std::string_view name;
        double unit;
        // The span is taken modulo this before it is divided by the unit.
        double within;
        std::size_t digits;
    };

    struct Piece {
        std::string text;
        // Null after the last placeholder and for an unknown name, which then prints nothing.
        const Token* token = nullptr;
    };

}

constexpr std::array TOKENS {
    Token { "d", DAY, FOR_EVER, 2 },
    Token { "h", HOUR, DAY, 2 },
    Token { "H", HOUR, FOR_EVER, 1 },
    Token { "m", MINUTE, HOUR, 2 },
    Token { "M", MINUTE, FOR_EVER, 2 },
    Token { "s", SECOND, MINUTE, 2 },
    Token { "cs", 10, SECOND, 2 },
    Token { "ms", 1, SECOND, 3 },
};

// Each round takes the text up to the next brace and the name behind it: "{H}:{m}" gives an empty
// text with H, then ":" with m.
static std::vector<Piece> compile(std::string_view format)
{
    std::vector<Piece> pieces;
    while (!format.empty()) {
        const auto open = std::min(format.find('{'), format.size());
        // A missing brace counts as one at the end, so "{H" reads like "{H}".
        const auto close = std::min(format.find('}', open), format.size());
        Piece piece { std::string(format.substr(0, open)) };
        if (open < format.size()) {
            const auto name = format.substr(open + 1, close - open - 1);
            const auto* const token = std::ranges::find(TOKENS, name, &Token::name);
            piece.token = token == TOKENS.end() ? nullptr : token;
        }
        pieces.push_back(std::move(piece));
        format.remove_prefix(std::min(close + 1, format.size()));
    }
    return pieces;
}

Fn<std::string(Millis)> createTimeFormatter(std::string_view format)
{
    // The pieces own their text and point into the constant TOKENS, so the function can outlive
    // the format it was made from.
    return [pieces = compile(format)](Millis duration) {
        const double span = std::abs(duration.count());
        std::string text = duration < Millis(0) ? "-" : "";
        for (const auto& [before, token] : pieces) {
            text += before;
            // For 3725000 ms, {m} keeps the 125000 ms within the hour, divides them by 60000 and
            // shows 02.
            if (token)
                text += padded(std::fmod(span, token->within) / token->unit, token->digits);
        }
        return text;
    };
}

std::string time(Millis duration, std::string_view format)
{
    // A map per thread needs no lock. Entries are never removed, so each new format takes memory
    // until the thread ends.
    static thread_local std::map<std::string, Fn<std::string(Millis)>, std::less<>> formatters;
    auto found = formatters.find(format);
    if (found == formatters.end())
        found = formatters.emplace(format, createTimeFormatter(format)).first;
    return found->second(duration);
}

std::tm localTime(double timestamp)
{
    tzset(); // the time zone may have changed
    // Rounds down before 1970, too: -1 ms lies in second -1, and date() shows its milliseconds as
    // 999.
    const auto seconds = std::time_t(std::floor(timestamp / SECOND));
    std::tm local {};
    localtime_r(&seconds, &local);
    return local;
}

// False for NaN, and for dates beyond the calendar.
static bool hasDate(double timestamp) { return std::abs(timestamp) <= 8.64e15; }

std::string date(double timestamp, std::string_view format)
{
    if (!hasDate(timestamp))
        return {};
    const auto local = localTime(timestamp);
    const int year = local.tm_year + 1900, month = local.tm_mon + 1, hour = local.tm_hour;
    const auto wholeYear = toText(year);
    // The order counts, because each letter is searched in a text that already holds the earlier
    // parts: a comes after m, or the m of "am" would become the month. For h, hour 0 gives 12 and
    // hour 13 gives 1.
    const std::pair<char, std::string> parts[] {
        { 'd', padded(local.tm_mday, 2) },
        { 'j', toText(local.tm_mday) },
        { 'm', padded(month, 2) },
        { 'n', toText(month) },
        { 'Y', wholeYear },
        { 'y', wholeYear.substr(std::min<std::size_t>(2, wholeYear.size())) },
        { 'a', hour < 12 ? "am" : "pm" },
        { 'A', hour < 12 ? "AM" : "PM" },
        { 'h', padded((hour + 11) % 12 + 1, 2) },
        { 'H', padded(hour, 2) },
        { 'i', padded(local.tm_min, 2) },
        { 's', padded(local.tm_sec, 2) },
        { 'u', padded(timestamp - std::floor(timestamp / SECOND) * SECOND, 3) },
    };
    std::string text(format);
    for (const auto& [letter, part] : parts)
        if (const auto place = text.find(letter); place != text.npos)
            text.replace(place, 1, part);
    return text;
}

// Counts calendar days, since not every day has 24 hours.
static std::chrono::sys_days dayOf(double timestamp)
{
    const auto local = localTime(timestamp);
    return std::chrono::year(local.tm_year + 1900) / (local.tm_mon + 1) / local.tm_mday;
}

// Both dates are cut to local days before the subtraction: at 23:00, a date two hours ahead gives
// 1.
int getDeltaDays(double timestamp) { return hasDate(timestamp) ? int((dayOf(timestamp) - dayOf(now())).count()) : 0; }

// Puts each larger part in front of the text so far. With milliseconds on, 93784005 ms gives 1d
// 02:03:04.005.
std::string clock(Millis duration, ClockParts parts)
{
    const double span = std::floor(std::abs(duration.count()));
    const double days = std::floor(span / DAY), hours = std::floor(std::fmod(span, DAY) / HOUR);
    std::string text;
    const auto prepend = [&text](double number) { text = padded(number, 2) + (text.empty() ? "" : ":") + text; };
    if (parts.milliseconds || parts.seconds)
        prepend(std::fmod(span, MINUTE) / SECOND);
    // Has to follow the seconds: on a text that is no longer empty, prepend() would add a colon.
    if (const double rest = std::fmod(span, SECOND); parts.milliseconds && rest > 0)
        text += "." + padded(rest, 3);
    if (parts.minutes)
        prepend(std::fmod(span, HOUR) / MINUTE);
    // Hours of 0 stay once the span reaches a day, as in 1d 00:05:00.
    if (parts.hours && (hours > 0 || days > 0))
        prepend(hours);
    if (parts.days && days > 0)
        text = toText(days) + "d " + text;
    return duration < Millis(0) ? "-" + text : text;
}

}
