/*
 * Reads JSON text into Values with simdjson and writes Values back as JSON. Reading goes down
 * recursively and collects unfinished lists and records on two shared stacks, within limits on
 * depth and number of values. Errors of simdjson arrive as exceptions, which readJson() turns into
 * a DataError or, for lack of memory, std::bad_alloc. Writing appends to a single string, also
 * recursively.
 */
#include "runtime/Json.h"

#include "runtime/DataError.h"
#include "runtime/Numbers.h"
#include "runtime/Text.h"

#include <iterator>
#include <new>
#include <ostream>
#include <simdjson.h>

namespace runtime {

using namespace simdjson;

// Bounds the recursion of read(), and with it the use of the call stack. The outermost value has
// depth 0.
static constexpr int DEPTH = 512;
// In memory, a value may take thirty times as much as in the text.
static constexpr int MOST_VALUES = 1 << 22;

namespace {

    // Serves one document: the count of values goes on over all nested reads and is not reset.
    class JsonReader {
    public:
        // Reads a document or a value within one.
        Value read(auto& source, int depth = 0)
        {
            if (depth > DEPTH)
                throw DataError("JSON nests too deeply");
            // Counts lists and records themselves as well as what is in them: [1,[2]] makes four.
            if (++_values > MOST_VALUES)
                throw DataError("JSON has too many values");
            switch (source.type()) {
            case ondemand::json_type::object:
                return readRecord(source.get_object(), depth);
            case ondemand::json_type::array:
                return readList(source.get_array(), depth);
            case ondemand::json_type::number:
                return double(source.get_double());
            case ondemand::json_type::string:
                return std::string_view(source.get_string());
            case ondemand::json_type::boolean:
                return bool(source.get_bool());
            default:
                break;
            }
            // simdjson tells the type from the first character, so a broken word such as "nul" can
            // get here and has to be checked in full.
            if (!source.is_null())
                throw DataError("Neither null nor anything else");
            return nullptr;
        }

    private:
        Value readRecord(ondemand::object object, int depth)
        {
            // Entries of outer records lie below this index and must stay untouched. In
            // {"a":1,"b":{"c":2}}, the inner record starts at 1, after "a", and has taken "c" away
            // again before "b" is pushed.
            const std::size_t start = _entries.size();
            for (ondemand::field field : object) {
                std::string key(std::string_view(field.unescaped_key()));
                Value value = read(field.value(), depth + 1);
                _entries.push_back({ std::move(key), std::move(value) });
            }
            return taken(_entries, start);
        }

        Value readList(ondemand::array array, int depth)
        {
            const std::size_t start = _items.size();
            for (ondemand::value item : array)
                _items.push_back(read(item, depth + 1));
            return taken(_items, start);
        }

        // Moves everything from `start` on into a vector of its own and cuts the stack back to
        // `start`. The own vector is allocated once, in the right size, and the stack keeps its
        // capacity for the next list or record.
        template <class T> static std::vector<T> taken(std::vector<T>& open, std::size_t start)
        {
            const auto first = open.begin() + std::ptrdiff_t(start);
            std::vector<T> own(std::move_iterator(first), std::move_iterator(open.end()));
            open.erase(first, open.end());
            return own;
        }

        int _values = 0; // read so far
        // The items and entries of all lists and records that are not complete yet.
        std::vector<Value> _items;
        std::vector<Value::Entry> _entries;
    };

}

Value readJson(std::string_view text)
{
    try {
        // Some editors put a byte order mark in front of a file.
        constexpr std::string_view mark = "\uFEFF";
        // simdjson reads some bytes beyond the end of a text, so it needs a copy with padding.
        const padded_string padded(text.starts_with(mark) ? text.substr(mark.size()) : text);
        // Too little memory is no fault of the text, but simdjson then finds nothing in it.
        if (!padded.data() && !text.empty())
            throw std::bad_alloc();
        // The document uses the buffers of the parser and the padded text, so both have to outlive
        // it.
        ondemand::parser parser;
        ondemand::document document = parser.iterate(padded);
        const Value value = JsonReader().read(document);
        // After a complete value, the location is out of bounds if nothing but white space
        // follows. For "1 2" it still points to the 2.
        if (document.current_location().error() != OUT_OF_BOUNDS)
            throw DataError("More than one JSON value");
        return value;
    } catch (const simdjson_error& error) {
        // Kept apart from a DataError, which would blame the text.
        if (error.error() == MEMALLOC)
            throw std::bad_alloc();
        throw DataError(error.what());
    }
}

// Returns the number of ordinary characters before the first one that has to be escaped or checked.
static std::size_t plainStart(std::string_view text)
{
    std::size_t end = 0;
    // Bytes of characters beyond ASCII fail this test whether char is signed, which makes them
    // negative, or unsigned, which makes them larger than 126.
    while (end < text.size() && text[end] >= ' ' && text[end] < 127 && text[end] != '"' && text[end] != '\\')
        ++end;
    return end;
}

static void writeText(std::string& out, std::string_view text)
{
    out += '"';
    for (std::size_t at = 0; at < text.size();) {
        if (const auto plain = plainStart(text.substr(at))) {
            out.append(text, at, plain);
            at += plain;
            continue;
        }
        // This has to move `at` forward, as nothing else in this branch does.
        const char32_t character = nextCharacter(text, at);
        if (character == '"' || character == '\\') {
            out += '\\';
            out += char(character);
        } else if (character == '\n') {
            out += "\\n";
        } else if (character < ' ') {
            static constexpr char digits[] = "0123456789abcdef";
            out.append("\\u00").append(1, digits[character >> 4]).append(1, digits[character & 15]);
        } else {
            appendCharacter(out, character);
        }
    }
    out += '"';
}

static void write(std::string& out, const Value& value)
{
    switch (value.type()) {
    // Reached for list items and for the outermost value; undefined members are skipped below.
    case Value::Type::Undefined:
        out += "null";
        break;
    case Value::Type::Null:
    case Value::Type::Flag:
        out += value.toText();
        break;
    case Value::Type::Number:
    case Value::Type::Date:
        // A date is written as its plain number, without quotes, so it reads back as a number.
        out += std::isfinite(value.toNumber()) ? toText(value.toNumber()) : "null";
        break;
    case Value::Type::Text:
        writeText(out, value.text());
        break;
    case Value::Type::Bytes:
        writeText(out, value.toText());
        break;
    case Value::Type::List:
        out += '[';
        for (const Value& item : value.items()) {
            if (&item != value.items().data())
                out += ',';
            write(out, item);
        }
        out += ']';
        break;
    case Value::Type::Record:
        out += '{';
        for (bool first = true; const auto& [key, member] : value.entries()) {
            if (member.isUndefined())
                continue;
            // Depends on the members written, not on their position: if the first is undefined,
            // the second gets no comma in front.
            if (!std::exchange(first, false))
                out += ',';
            writeText(out, key);
            out += ':';
            write(out, member);
        }
        out += '}';
        break;
    }
}

std::string writeJson(const Value& value)
{
    std::string out;
    write(out, value);
    return out;
}

// Tells undefined from null, which writeJson() writes alike, but only for the outermost value.
void PrintTo(const Value& value, std::ostream* out) { *out << (value.isUndefined() ? "undefined" : writeJson(value)); }

}
