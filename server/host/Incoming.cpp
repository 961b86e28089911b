/*
 * Turns the untyped fields of a request into values that calls can use. readFields() limits their
 * number before parsing; checked() then converts each accepted field by its kind, passing JSON to
 * readData(), and drops undefined results. parts() splits a text when a call asks for it.
 */
#include "server/host/Incoming.h"

#include "runtime/DataError.h"
#include "runtime/Form.h"
#include "runtime/Json.h"
#include "runtime/Text.h"
#include "server/club/Names.h"

#include <algorithm>
#include <cmath>

namespace server {

constexpr std::size_t DEEPEST = 100;
constexpr std::ptrdiff_t MOST_FIELDS = 100;

Value readFields(std::string_view form)
{
    // 100 fields have 99 separators, so the hundredth one is refused before anything is parsed.
    if (std::ranges::count(form, '&') >= MOST_FIELDS)
        throw DataError("There are too many fields.");
    return readForm(form);
}

static Value checked(const Field& field, const Value& came, const Value& lengths)
{
    const double number = came.toNumber();
    const auto most = std::size_t(lengths[field.input].number(field.most));
    switch (field.kind) {
    case Field::Flag:
        return came.text() == "true";
    case Field::Club:
        // Negated so that NaN, for which >= is false, is refused too.
        if (!(number >= field.least))
            throw DataError("There is no such club.");
        [[fallthrough]];
    case Field::Number:
        // Undefined makes the other checked() leave the field out.
        return std::isnan(number) ? Value() : std::clamp(number, field.least, field.most);
    case Field::Data:
        return readData(slice16(came.text(), 0, most));
    case Field::Line:
        return readable(slice16(came.text(), 0, most));
    case Field::Text:
        return came.text().size() > most ? Value(slice16(came.text(), 0, most)) : came;
    }
    return {};
}

Value checked(std::span<const Field> fields, const Value& form, const Value& lengths)
{
    Value sound = Value::record();
    // COMMON goes first, so a call's own field of the same name replaces its value.
    for (const auto row : { std::span<const Field>(COMMON), fields })
        for (const Field& field : row)
            if (form.has(field.name))
                if (Value kept = checked(field, form[field.name], lengths); !kept.isUndefined())
                    sound.set(field.name, std::move(kept));
    return sound;
}

std::vector<std::string> parts(const Value& field)
{
    std::vector<std::string> parts;
    const auto text = field.text();
    for (std::size_t start = 0; start < text.size();) {
        // Without another comma, end is the size and start moves past it, which ends the loop.
        // "a,,b" gives "a" and "b".
        const auto end = std::min(text.find(',', start), text.size());
        if (end > start)
            parts.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

static std::size_t depthOf(const Value& data)
{
    // An empty list has depth 1, and [[]] has 2.
    std::size_t deepest = 0;
    for (const Value& item : data.items())
        deepest = std::max(deepest, depthOf(item));
    for (const auto& [key, value] : data.entries())
        deepest = std::max(deepest, depthOf(value));
    return deepest + 1;
}

Value readData(const Value& text)
{
    Value data = readJson(text.text());
    if (depthOf(data) > DEEPEST)
        throw DataError("The data nests too deeply.");
    return data;
}

}
