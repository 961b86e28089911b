#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <iosfwd>
#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace runtime {

using Bytes = std::vector<std::uint8_t>;

// Data that comes in or goes out: JSON, AMF 3, configuration, log lines. A copy is independent. The content of
// lists and records is only copied when one of the copies is written to, or at once if at() was called on the original.
// A value and its copies belong to one thread at a time. A reference that at() returns can be kept and written to until
// an item or a key beside it is added or removed.
class Value {
public:
    enum class Type : std::uint8_t { Undefined, Null, Flag, Number, Text, List, Record, Bytes, Date };
    struct Entry;

    Value() = default; // undefined
    Value(std::nullptr_t);
    Value(std::same_as<bool> auto flag)
        : Value(Type::Flag, flag)
    {
    }
    template <class N>
        requires(std::is_arithmetic_v<N> && !std::same_as<N, bool>)
    Value(N number)
        : Value(Type::Number, static_cast<double>(number))
    {
    }
    Value(std::string_view text);
    Value(const std::string& text)
        : Value(std::string_view(text))
    {
    }
    Value(const char* text)
        : Value(std::string_view(text))
    {
    }
    Value(runtime::Bytes bytes);
    Value(std::vector<Value> items);
    // Makes a record: { { "name", "Bears" }, { "level", 3 } }. Of equal keys the last value stays, at the place of the
    // first.
    Value(std::initializer_list<Entry> entries);
    Value(std::vector<Entry> entries);

    Value(const Value& other)
        : _type(other._type)
        , _body(other._body)
    {
        if (isShared())
            share();
    }
    Value(Value&& other) noexcept
        : _type(other._type)
        , _body(other._body)
    {
        other._type = Type::Undefined;
    }
    Value& operator=(Value other) noexcept
    {
        std::swap(_type, other._type);
        std::swap(_body, other._body);
        return *this;
    }
    ~Value()
    {
        if (isShared())
            release();
    }

    static Value list(std::initializer_list<Value> items = {});
    static Value record(std::initializer_list<Entry> entries = {});
    // Milliseconds since 1970.
    static Value date(double millis);

    Type type() const { return _type; }
    bool isUndefined() const { return _type == Type::Undefined; }
    bool isNull() const { return _type == Type::Null; }
    // True for undefined and for null.
    bool isNothing() const { return _type <= Type::Null; }
    bool isFlag() const { return _type == Type::Flag; }
    bool isNumber() const { return _type == Type::Number; }
    bool isText() const { return _type == Type::Text; }
    bool isList() const { return _type == Type::List; }
    bool isRecord() const { return _type == Type::Record; }
    bool isBytes() const { return _type == Type::Bytes; }
    bool isDate() const { return _type == Type::Date; }
    // Undefined, null, false, 0, NaN and "" count as false, nothing else does.
    explicit operator bool() const;

    // These return the content and never convert. A value of another type gives the fallback, no bytes, or NaN as date.
    bool flag(bool fallback = false) const;
    double number(double fallback = std::numeric_limits<double>::quiet_NaN()) const;
    std::string_view text(std::string_view fallback = {}) const;
    std::span<const std::uint8_t> bytes() const;
    double date() const;

    // Returns the text form, not JSON: 12, true, null, undefined, items joined by ",", "[object Object]" for any
    // record.
    std::string toText() const;
    // Converts to a number: a text is parsed, "" is 0, true is 1, null is 0. Returns NaN if that fails.
    double toNumber() const;

    // Returns the number of items or entries; 0 for other types.
    std::size_t size() const;

    std::span<const Value> items() const&;
    std::span<const Value> items() && = delete; // the items would be gone before a loop over them starts
    // Returns undefined if there is no such item.
    const Value& operator[](std::integral auto index) const { return item(std::size_t(index)); }
    // Makes the value a list if it is none, and adds undefined items up to the index.
    Value& at(std::integral auto index) { return itemAt(std::size_t(index)); }
    void push(Value item);
    void resize(std::size_t size);

    // Entries come in the order in which their keys were added.
    std::span<const Entry> entries() const&;
    std::span<const Entry> entries() && = delete;
    bool has(std::string_view key) const;
    // Returns undefined if there is no such key.
    const Value& operator[](std::string_view key) const;
    const Value& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    // Makes the value a record if it is none, and adds the key if it is absent.
    Value& at(std::string_view key);
    Value& at(const char* key) { return at(std::string_view(key)); }
    void set(std::string_view key, Value value);
    // Removing one key takes as long as removing many: use removeIf() for several.
    bool remove(std::string_view key);
    std::size_t removeIf(const std::function<bool(const Entry&)>& goes);

    // Compares types and contents without converting. NaN is unlike itself. The order of keys does not matter.
    bool operator==(const Value& other) const;

    // Lets failed tests show the value as JSON.
    friend void PrintTo(const Value& value, std::ostream* out);

private:
    struct Shared;
    struct TextBody;
    struct BytesBody;
    struct ListBody;
    struct RecordBody;

    const Value& item(std::size_t index) const;
    Value& itemAt(std::size_t index);

    union Body {
        double number = 0;
        Shared* shared;
    };

    Value(Type type, double number)
        : _type(type)
        , _body { .number = number }
    {
    }
    Value(Type type, Shared* shared)
        : _type(type)
        , _body { .shared = shared }
    {
    }

    bool isShared() const { return _type >= Type::Text && _type <= Type::Bytes; }
    void share();
    void release();
    template <class B> B& body() const;
    // Returns the list or record for writing, after copying it if it is shared.
    template <class B> B& own(Type type);

    Type _type = Type::Undefined;
    Body _body;
};

struct Value::Entry {
    std::string key;
    Value value;
};

}
