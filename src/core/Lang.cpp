#include "core/Lang.h"

#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "runtime/text/Characters.h"

#include <algorithm>
#include <cstdlib>

namespace core {

static constexpr std::string_view NO_BREAK_SPACE = "\u00A0";
static constexpr int DEPTH = 16;

struct Lang::Placeholder {
    std::string_view name;
    std::string_view filter;
    std::size_t length = 0; // including the braces; 0 if the text in braces is no placeholder
};

namespace {

    // Thrown when a text includes itself.
    struct Endless { };

}

Fn<std::string()> Lang::getLanguageFn = [] {
    for (const char* name : { "LC_ALL", "LC_MESSAGES", "LANG" })
        if (const char* locale = std::getenv(name); locale && *locale) {
            const std::string_view language = std::string_view(locale).substr(0, 2);
            return std::string(language == "C" || language == "C." || language == "PO" ? "en" : language);
        }
    return std::string("en");
};

Lang::Lang(std::string language, const Value& data)
    : _filters {
        { "Number", [this](const Value& value) { return number(value.toNumber()); } },
        { "NumberShort", [this](const Value& value) { return numberShort(value.toNumber()); } },
        { "Time", [](const Value& value) { return TimeUtils::time(Millis(value.toNumber())); } },
    }
{
    change(std::move(language), data);
}

static bool isSpace(char character) { return character == ' ' || (character >= '\t' && character <= '\r'); }

// Puts a no-break space before marks such as "!", so that no line starts with one.
static std::string typeset(std::string_view text)
{
    if (text == " ")
        return std::string(NO_BREAK_SPACE);
    std::string set;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char next = i + 1 < text.size() ? text[i + 1] : 'x';
        if (text[i] == '\r' && next == '\n')
            continue;
        if (isSpace(text[i]) && std::string_view(":!?%;").find(next) != std::string_view::npos)
            set += NO_BREAK_SPACE;
        else
            set += text[i];
    }
    return set;
}

void Lang::change(std::string language, const Value& data)
{
    _language = std::move(language);
    _data = Value::record();
    for (const auto& [key, text] : data.entries())
        if (!text.isNothing())
            _data.set(key, typeset(text.toText()));
}

std::string Lang::textOf(std::string_view key, const Value& params, int depth) const
{
    const std::string_view text = _data[key].text();
    if (text.empty())
        return "!{" + std::string(key) + "}";
    if (params.isNothing() && text.find(":Lang}") == text.npos)
        return std::string(text);
    try {
        return fill(text, params, depth);
    } catch (const Endless&) {
        if (depth)
            throw;
    } catch (...) {
        // If a filter fails, the text is returned with its placeholders.
    }
    return std::string(text);
}

std::string Lang::fill(std::string_view text, const Value& params, int depth) const
{
    const auto isName = [](char character) { return std::isalnum(std::uint8_t(character)) || character == '_'; };
    const auto placeholderIn = [&](std::string_view rest) -> Placeholder {
        std::size_t end = 1;
        while (end < rest.size() && (isName(rest[end]) || rest[end] == '.'))
            ++end;
        const auto name = rest.substr(1, end - 1);
        std::string_view filter;
        if (rest.substr(end, 1) == ":") {
            const std::size_t start = ++end;
            while (end < rest.size() && isName(rest[end]))
                ++end;
            filter = rest.substr(start, end - start);
            if (filter.empty())
                return {};
        }
        return !name.empty() && rest.substr(end, 1) == "}" ? Placeholder { name, filter, end + 1 } : Placeholder();
    };

    std::string filled;
    while (!text.empty()) {
        const auto brace = std::min(text.find('{'), text.size());
        filled += text.substr(0, brace);
        text.remove_prefix(brace);
        if (text.empty())
            break;
        const auto placeholder = placeholderIn(text);
        filled += placeholder.length ? valueOf(placeholder, params, depth) : "{";
        text.remove_prefix(std::max<std::size_t>(placeholder.length, 1));
    }
    return filled;
}

std::string Lang::valueOf(const Placeholder& placeholder, const Value& params, int depth) const
{
    if (placeholder.filter == "Lang") {
        if (depth == DEPTH)
            throw Endless();
        return textOf(placeholder.name, params.isNothing() ? Value::record() : params, depth + 1);
    }
    const Value& value = params[placeholder.name];
    if (value.isNothing())
        return {};
    const auto filter = _filters.find(placeholder.filter);
    return filter == _filters.end() ? isolated(value.toText()) : filter->second(value);
}

std::string_view Lang::format(std::string_view key, std::string_view usual) const
{
    const auto text = _data[key].text();
    return text.empty() ? usual : text;
}

std::string Lang::number(double value) const
{
    return StringUtils::numberFormat(value, format("lib.number.decimal", "."), format("lib.number.separator", ","));
}

std::string Lang::numberShort(double value) const
{
    return StringUtils::numberFormatShort(
        value, format("lib.number.decimal", "."), format("lib.number.k", "k"), format("lib.number.m", "M"));
}

void Lang::setFilters(Filters filters)
{
    filters.merge(_filters);
    _filters = std::move(filters);
}

}
