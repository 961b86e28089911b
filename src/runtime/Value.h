#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace runtime {

using Bytes = std::vector<std::uint8_t>;

// Data that comes in or goes out: JSON, AMF 3, configuration, log lines. A copy is independent and cheap: lists,
// records, texts and bytes are copied when one of the copies is written to. One thread at a time holds a value.
// What at() returns can be kept and written to until an item or a key beside it is added or removed.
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
    // A record, also where a Value is expected: { { "name", "Bears" }, { "level", 3 } }. Of equal keys the last value
    // stays, at the place of the first.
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
        : _type(std::exchange(other._type, Type::Undefined))
        , _body(other._body)
    {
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
    // Undefined or null.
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

    // What it holds, or the given fallback when it holds something else. Never converts.
    bool flag(bool fallback = false) const;
    double number(double fallback = std::numeric_limits<double>::quiet_NaN()) const;
    std::string_view text(std::string_view fallback = {}) const;
    std::span<const std::uint8_t> bytes() const;
    double date() const;

    // Its text form: 12, true, null, undefined, items joined by ",".
    std::string toText() const;
    // Its numeric reading: a text is parsed, "" is 0, true is 1, null is 0; NaN where there is none.
    double toNumber() const;

    // Of a list or a record; 0 for anything else.
    std::size_t size() const;

    std::span<const Value> items() const&;
    std::span<const Value> items() && = delete; // gone before a loop over them starts
    // Undefined where there is none.
    const Value& operator[](std::integral auto index) const { return item(std::size_t(index)); }
    // Makes it a list first when it is none; grows with undefined items up to the index.
    Value& at(std::integral auto index) { return itemAt(std::size_t(index)); }
    void push(Value item);
    void resize(std::size_t size);

    // In the order in which the keys came.
    std::span<const Entry> entries() const&;
    std::span<const Entry> entries() && = delete;
    bool has(std::string_view key) const;
    // Undefined where there is none.
    const Value& operator[](std::string_view key) const;
    const Value& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    // Makes it a record first when it is none; adds the key when it is absent.
    Value& at(std::string_view key);
    Value& at(const char* key) { return at(std::string_view(key)); }
    void set(std::string_view key, Value value);
    // Takes as long for one key as for all: remove several together.
    bool remove(std::string_view key);
    std::size_t removeIf(const std::function<bool(const Entry&)>& goes);

    // Strict: the same type and content, NaN unlike itself, records whatever the order of their keys.
    bool operator==(const Value& other) const;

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
    // Its own list or record, to write to.
    template <class B> B& own(Type type);

    Type _type = Type::Undefined;
    Body _body;
};

struct Value::Entry {
    std::string key;
    Value value;
};

}
