#include "core/StringUtils.h"

#include "core/MathUtils.h"
#include "runtime/Form.h"
#include "runtime/Numbers.h"

#include <algorithm>
#include <cmath>

namespace core::StringUtils {

std::string repeat(std::string_view text, int times)
{
    std::string repeated;
    for (int i = 0; i < times; ++i)
        repeated += text;
    return repeated;
}

std::string join(std::span<const std::string> texts, std::string_view separator)
{
    std::string joined;
    for (const auto& text : texts)
        joined.append(joined.empty() ? "" : separator).append(text);
    return joined;
}

std::string ucfirst(std::string_view text)
{
    std::size_t rest = 0;
    if (!text.empty())
        nextCharacter(text, rest);
    return toUpper(text.substr(0, rest)).append(text.substr(rest));
}

static std::string_view sign(double number) { return number < 0 ? "-" : ""; }

std::string addZeros(double number, std::size_t finalLength)
{
    auto text = toText(number);
    if (text.size() < finalLength)
        text.insert(sign(number).size(), finalLength - text.size(), '0');
    return text;
}

std::string addPlus(double number) { return (number > 0 ? "+" : "") + toText(number); }

std::string roundNumber(double number, unsigned decimals)
{
    const double factor = std::pow(10, decimals);
    auto text = toText(nearest(number * factor) / factor);
    if (const auto point = text.find('.'); point != text.npos)
        text.resize(std::min(text.size(), point + 1 + decimals));
    return text;
}

std::string numberFormat(double number, std::string_view decimal, std::string_view group)
{
    auto text = toText(std::abs(number));
    const auto point = std::min(text.find('.'), text.size());
    if (point < text.size())
        text.replace(point, 1, decimal);
    for (auto place = point; place > 3;)
        text.insert(place -= 3, group);
    return text.insert(0, sign(number));
}

std::string numberFormatShort(
    double number, std::string_view decimal, std::string_view thousand, std::string_view million)
{
    const double amount = std::abs(number), whole = std::floor(amount);
    const auto form = [&](double units, double hundredths, std::string_view name) {
        auto text = std::string(sign(number)).append(toText(units));
        if (hundredths > 0)
            text.append(decimal).append(addZeros(hundredths, 2));
        return text.append(name);
    };
    const double thousands = std::floor(whole / 1000), millions = std::floor(whole / 1'000'000);
    if (millions > 0)
        return form(millions, std::floor(std::fmod(thousands, 1000) / 10), million);
    if (thousands > 0)
        return form(thousands, std::floor(std::fmod(whole, 1000) / 10), thousand);
    // Takes the hundredths from the text, since 8.2 is a little less than 8.20 in binary.
    const auto text = toText(amount);
    const auto point = text.find('.');
    const bool plain = point != text.npos && text.find('e') == text.npos;
    return form(whole, plain ? parseInt((text + "0").substr(point + 1, 2)) : 0, "");
}

std::string truncate(std::string_view text, std::size_t length, std::string_view suffix, double position)
{
    const auto size = length16(text);
    if (size <= length)
        return std::string(text);
    const auto added = length16(suffix);
    const auto first = [&](double units) {
        return std::string(slice16(text, 0, std::size_t(MathUtils::clamp(units, 0, double(size)))));
    };
    const auto last
        = [&](double units) { return slice16(text, size - std::size_t(MathUtils::clamp(units, 0, double(size)))); };
    const double kept = double(length) - double(added);
    if (position == 1)
        return first(kept).append(suffix);
    if (position == 0)
        return std::string(suffix).append(last(kept));
    const double head = std::ceil(double(length) * position) - double(added / 2);
    return first(head).append(suffix).append(last(head + 1 - double(added)));
}

std::string normalize(
    std::string_view text, std::size_t length, std::string_view filler, std::string_view suffix, double position)
{
    const auto size = length16(text);
    if (size > length)
        return truncate(text, length, suffix, position);
    return std::string(text).append(repeat(filler, int(length - size)));
}

std::string addParametersToUrl(
    std::string url, const Value& parameters, const Fn<std::string(std::string_view)>& encoder)
{
    char join = url.find('?') == url.npos ? '?' : '&';
    for (const auto& [key, value] : parameters.entries()) {
        const auto text = value.toText();
        url.append(1, join).append(key).append("=").append(encoder ? encoder(text) : text);
        join = '&';
    }
    return url;
}

Value getParametersFromUrl(std::string_view url)
{
    Value parameters = Value::record();
    const auto question = url.find('?');
    auto rest = url.substr((question == url.npos ? url.rfind('/') : question) + 1);
    if (rest.find('=') == rest.npos)
        return parameters;
    while (!rest.empty()) {
        const auto piece = rest.substr(0, rest.find('&'));
        rest.remove_prefix(std::min(piece.size() + 1, rest.size()));
        const auto equals = std::min(piece.find('='), piece.size());
        if (!piece.empty())
            parameters.set(piece.substr(0, equals), decodeUri(piece.substr(std::min(equals + 1, piece.size()))));
    }
    return parameters;
}

Url parseUrl(std::string_view url)
{
    if (url.empty())
        return {};
    const auto colon = url.find("://");
    if (colon == url.npos)
        return { std::string(url), "", getParametersFromUrl(url) };
    const auto path = url.substr(colon + 3);
    return { std::string(url.substr(0, colon)), std::string(path.substr(0, path.find('?'))),
        getParametersFromUrl(url) };
}

std::vector<std::string> wrap(std::vector<std::string> list, std::string_view prefix, std::string_view suffix)
{
    for (auto& text : list)
        text.insert(0, prefix).append(suffix);
    return list;
}

Value& stringifyValues(Value& value)
{
    for (std::size_t i = 0; value.isList() && i < value.size(); ++i)
        stringifyValues(value.at(i));
    if (value.isRecord()) {
        std::vector<std::string> keys;
        for (const auto& entry : value.entries())
            keys.push_back(entry.key);
        for (const auto& key : keys)
            stringifyValues(value.at(key));
    }
    if (!value.isList() && !value.isRecord())
        value = value.toText();
    return value;
}

static std::string replaced(std::string_view text, char letter, std::string_view by)
{
    std::string result;
    for (const char each : text)
        each == letter ? result.append(by) : result.append(1, each);
    return result;
}

std::string htmlspecialchars(std::string_view text) { return replaced(replaced(text, '<', "&lt;"), '>', "&gt;"); }
std::string addSlashes(std::string_view text) { return replaced(text, '"', "\\\""); }

std::size_t count(std::string_view haystack, std::string_view needle)
{
    if (needle.empty())
        return length16(haystack) + 1;
    std::size_t found = 0;
    for (auto at = haystack.find(needle); at != haystack.npos; at = haystack.find(needle, at + 1))
        ++found;
    return found;
}

namespace {

    // [name]text[/name] or [name=argument]text[/name]. The output holds the argument and the text between its parts.
    struct Tag {
        std::string_view name;
        std::string_view before;
        std::string_view between;
        std::string_view after;
        bool (*fits)(std::string_view argument) = nullptr;
        bool textIsArgument = false;
    };

}

static bool isColor(std::string_view text)
{
    return text.size() == 7 && text[0] == '#' && text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
}

static bool isNumber(std::string_view text) { return text.find_first_not_of("0123456789") == text.npos; }

static std::string lowerCase(std::string text)
{
    for (char& letter : text)
        if (letter >= 'A' && letter <= 'Z')
            letter = char(letter + 'a' - 'A');
    return text;
}

// Accepts only web addresses that can't end the HTML attribute in which they stand.
static bool isAddress(std::string_view text)
{
    const auto scheme = lowerCase(std::string(text.substr(0, text.find("://"))));
    return (scheme == "http" || scheme == "https") && text.find_first_of("\"\n") == text.npos;
}

static std::string replaceTag(const std::string& text, const Tag& tag)
{
    const bool given = tag.fits && !tag.textIsArgument;
    const auto lower = lowerCase(text), name = std::string(tag.name);
    const auto open = "[" + name + (given ? "=" : "]"), close = "[/" + name + "]";
    std::string result;
    std::size_t done = 0;
    for (auto begin = lower.find(open); begin != lower.npos; begin = lower.find(open, std::max(begin + 1, done))) {
        const auto bracket = lower.find(']', begin), end = lower.find(close, bracket);
        if (end == lower.npos)
            break;
        const auto inside = text.substr(bracket + 1, end - bracket - 1);
        auto argument = given ? text.substr(begin + open.size(), bracket - begin - open.size()) : inside;
        if (tag.fits && !tag.fits(argument))
            continue;
        if (tag.fits == isAddress) {
            if (inside.find('\n') != inside.npos)
                continue;
            argument.erase(0, argument.find("://") + 3);
        }
        result.append(text, done, begin - done).append(tag.before);
        if (tag.fits)
            result.append(argument).append(tag.between);
        result.append(tag.textIsArgument ? argument : inside).append(tag.after);
        done = end + close.size();
    }
    return result.append(text, done);
}

std::string BBCodeToHTML(std::string_view text)
{
    constexpr Tag TAGS[] {
        { "b", "<b>", "", "</b>" },
        { "u", "<u>", "", "</u>" },
        { "i", "<i>", "", "</i>" },
        { "color", "<font color=\"", "\">", "</font>", isColor },
        { "size", "<font size=\"", "\">", "</font>", isNumber },
        { "big", "<font size=\"15\">", "", "</font>" },
        { "small", "<font size=\"9\">", "", "</font>" },
        { "center", "<p align=\"center\">", "", "</p>" },
        { "url", "<a href=\"http://", "\" target=\"_blank\">", "</a>", isAddress },
        { "img", "<img src=\"http://", "\" alt=\"http://", "\" />", isAddress, true },
    };
    auto html = htmlspecialchars(text);
    for (const auto& tag : TAGS)
        html = replaceTag(html, tag);
    return replaced(html, '\n', "<br/>");
}

}
