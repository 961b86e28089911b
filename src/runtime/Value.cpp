/*
 * Stores simple values as a number in place, and text, bytes, lists and records behind a pointer
 * to a counted body. Copies hold on to the same body through share() and release(), while writers
 * go through own(), which first detaches a body that has several holders. Once at() has lent a
 * reference into a list or record, the next copy duplicates that body at once. Long records also
 * keep a hash table of positions, which find() brings up to date before it searches.
 */
#include "runtime/Value.h"

#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "runtime/TextHash.h"

#include <algorithm>
#include <cstring>
#include <new>

namespace runtime {

// Lets item() and operator[] return a reference for what is absent. Being constinit, it is ready
// before any dynamic initialization of other static objects.
static constinit const Value NOTHING {};

struct Value::Shared {
    Shared() = default;
    // Copies neither field: a duplicated body starts with one holder and has lent nothing.
    Shared(const Shared&) { }

    std::uint32_t holders = 1;
    // Whether at() has returned a reference. Somebody may still write through it, so copies no longer share this body.
    bool lent = false;
};

// The characters follow this object in memory.
struct Value::TextBody : Shared {
    explicit TextBody(std::size_t length)
        : size(length)
    {
    }
    char* characters() { return reinterpret_cast<char*>(this + 1); }

    std::size_t size;
};

struct Value::BytesBody : Shared {
    explicit BytesBody(runtime::Bytes given)
        : bytes(std::move(given))
    {
    }

    runtime::Bytes bytes;
};

struct Value::ListBody : Shared {
    ListBody() = default;
    explicit ListBody(std::vector<Value> given)
        : items(std::move(given))
    {
    }

    std::vector<Value> items;
};

struct Value::RecordBody : Shared {
    static constexpr std::size_t NONE = std::size_t(-1);

    RecordBody() = default;
    explicit RecordBody(std::vector<Entry> given)
        : entries(std::move(given))
    {
        // Compacts in place, searching only the unique entries kept so far. For a=1, b=2, a=3, the
        // third entry moves its value to position 0 and two entries remain: a=3, b=2.
        std::size_t kept = 0;
        for (Entry& entry : entries) {
            const std::size_t former = find(entry.key, kept);
            if (former != NONE)
                entries[former].value = std::move(entry.value);
            else if (&entry != &entries[kept++])
                entries[kept - 1] = std::move(entry);
        }
        entries.resize(kept);
    }

    // Searches the first `count` entries.
    std::size_t find(std::string_view key, std::size_t count)
    {
        if (count <= FEW) {
            for (std::size_t i = 0; i < count; ++i)
                if (entries[i].key == key)
                    return i;
            return NONE;
        }
        while (_indexed < count)
            index(_indexed);
        // A free slot holds 0, so an absent key gives 0 - 1, which wraps to NONE.
        return _slots[slotOf(key)] - 1;
    }
    std::size_t find(std::string_view key) { return find(key, entries.size()); }

    Value& at(std::string_view key)
    {
        const std::size_t found = find(key);
        return found == NONE ? entries.emplace_back(std::string(key), Value()).value : entries[found].value;
    }

    std::size_t remove(const std::function<bool(const Entry&)>& goes)
    {
        // Erasing shifts the positions, so the table is dropped, and find() rebuilds it if the
        // record is still long.
        _slots.clear();
        _indexed = 0;
        return std::erase_if(entries, goes);
    }

    std::vector<Entry> entries;

private:
    // Up to this size, looking at each key is faster.
    static constexpr std::size_t FEW = 16;

    void index(std::size_t position)
    {
        // Keeps the table at most half full, so the probing in slotOf() meets a free slot.
        // Position 32 would need 66 slots of 64: the table grows to 128, empty, and the loop in
        // find() starts again at position 0.
        if ((position + 1) * 2 > _slots.size()) {
            _slots.assign(std::max(_slots.size() * 2, FEW * 4), 0);
            _indexed = 0;
            return;
        }
        _slots[slotOf(entries[position].key)] = position + 1;
        ++_indexed;
    }

    // Returns the slot of a key, or the free slot where it belongs.
    std::size_t slotOf(std::string_view key) const
    {
        // The size starts at 64 and doubles, so it is a power of two and the mask can replace a
        // modulo.
        const std::size_t mask = _slots.size() - 1;
        std::size_t slot = TextHash()(key) & mask;
        while (_slots[slot] && entries[_slots[slot] - 1].key != key)
            slot = (slot + 1) & mask;
        return slot;
    }

    // The hash table of a long record. Slots hold positions counted from 1; 0 is free.
    std::vector<std::size_t> _slots;
    // Entries before this position are in the table. Those that at() appends later wait for the
    // next find().
    std::size_t _indexed = 0;
};

template <class B> B& Value::body() const { return static_cast<B&>(*_body.shared); }

// A value of another type loses its content and gets an empty body. Assignment swaps, so the
// temporary releases the old body. With a single holder, nothing is copied and references from
// at() stay good.
template <class B> B& Value::own(Type type)
{
    if (_type != type)
        *this = Value(type, new B);
    else if (_body.shared->holders > 1)
        *this = Value(type, new B(body<B>()));
    return body<B>();
}

// The literal must be 0.0, since a plain 0 could also be a null pointer and would fit both private
// constructors. toNumber() returns this 0 for null.
Value::Value(std::nullptr_t)
    : Value(Type::Null, 0.0)
{
}

// One allocation holds the body and its characters, without a terminating zero, so readers must
// use the size.
Value::Value(std::string_view text)
    : Value(Type::Text, new(::operator new(sizeof(TextBody) + text.size())) TextBody(text.size()))
{
    std::copy(text.begin(), text.end(), body<TextBody>().characters());
}

Value::Value(runtime::Bytes bytes)
    : Value(Type::Bytes, new BytesBody(std::move(bytes)))
{
}

Value::Value(std::vector<Value> items)
    : Value(Type::List, new ListBody(std::move(items)))
{
}

Value::Value(std::initializer_list<Entry> entries)
    : Value(std::vector<Entry>(entries))
{
}

Value::Value(std::vector<Entry> entries)
    : Value(Type::Record, new RecordBody(std::move(entries)))
{
}

Value Value::list(std::initializer_list<Value> items) { return std::vector<Value>(items); }
Value Value::record(std::initializer_list<Entry> entries) { return entries; }
Value Value::date(double millis) { return { Type::Date, millis }; }

// Called by the copy constructor when the pointer is already copied. For a lent body this value
// gets its own duplicate, and the original's count stays as it was. Only at() lends, so just lists
// and records get that far.
void Value::share()
{
    if (!_body.shared->lent)
        ++_body.shared->holders;
    else if (_type == Type::List)
        _body.shared = new ListBody(body<ListBody>());
    else
        _body.shared = new RecordBody(body<RecordBody>());
}

void Value::release()
{
    if (--_body.shared->holders)
        return;
    switch (_type) {
    // Matches the raw allocation in the constructor; the block is longer than a TextBody, which
    // has nothing to destroy.
    case Type::Text:
        ::operator delete(_body.shared);
        break;
    case Type::List:
        delete &body<ListBody>();
        break;
    case Type::Record:
        delete &body<RecordBody>();
        break;
    default:
        delete &body<BytesBody>();
    }
}

Value::operator bool() const
{
    switch (_type) {
    case Type::Undefined:
    case Type::Null:
        return false;
    case Type::Flag:
    case Type::Number:
        return isSet(_body.number);
    case Type::Text:
        return !text().empty();
    // Empty lists, empty records and a date of 0 count as true, too.
    default:
        return true;
    }
}

bool Value::flag(bool fallback) const { return isFlag() ? _body.number != 0 : fallback; }
double Value::number(double fallback) const { return isNumber() ? _body.number : fallback; }
double Value::date() const { return isDate() ? _body.number : std::numeric_limits<double>::quiet_NaN(); }

std::string_view Value::text(std::string_view fallback) const
{
    if (!isText())
        return fallback;
    auto& text = body<TextBody>();
    return { text.characters(), text.size };
}

std::span<const std::uint8_t> Value::bytes() const
{
    return isBytes() ? body<BytesBody>().bytes : std::span<const std::uint8_t>();
}

std::string Value::toText() const
{
    switch (_type) {
    case Type::Undefined:
        return "undefined";
    case Type::Null:
        return "null";
    case Type::Flag:
        return flag() ? "true" : "false";
    case Type::Number:
    case Type::Date:
        return runtime::toText(_body.number);
    case Type::Text:
        return std::string(text());
    case Type::List: {
        std::string joined;
        // Nested lists flatten: a list of 1 and the list 2, 3 gives "1,2,3".
        for (const Value& each : items())
            joined.append(&each == items().data() ? "" : ",").append(each.toText());
        return joined;
    }
    case Type::Record:
        return "[object Object]";
    case Type::Bytes:
        return std::string(asText(bytes()));
    }
    return {};
}

double Value::toNumber() const
{
    switch (_type) {
    case Type::Undefined:
        return std::numeric_limits<double>::quiet_NaN();
    case Type::Null:
    case Type::Flag:
    case Type::Number:
    case Type::Date:
        return _body.number;
    case Type::Text:
        return runtime::toNumber(text());
    // Goes through the text form, so a list with the single item 5 becomes "5" and then 5.
    default:
        return runtime::toNumber(toText());
    }
}

std::size_t Value::size() const { return isRecord() ? entries().size() : items().size(); }

std::span<const Value> Value::items() const& { return isList() ? body<ListBody>().items : std::span<const Value>(); }

// A negative index arrives here as a huge one, so it finds nothing, too.
const Value& Value::item(std::size_t index) const { return index < items().size() ? items()[index] : NOTHING; }

Value& Value::itemAt(std::size_t index)
{
    // own() must come first: it leaves a single holder, and only such a body may be marked as
    // lent. Index 5 on a list of two items grows it to six.
    auto& list = own<ListBody>(Type::List);
    list.lent = true;
    if (index >= list.items.size())
        list.items.resize(index + 1);
    return list.items[index];
}

// The item is taken by value before own() runs. A list pushed into itself therefore counts as
// shared and is copied, so no cycle of bodies arises.
void Value::push(Value item) { own<ListBody>(Type::List).items.push_back(std::move(item)); }
void Value::resize(std::size_t size) { own<ListBody>(Type::List).items.resize(size); }

std::span<const Value::Entry> Value::entries() const&
{
    return isRecord() ? body<RecordBody>().entries : std::span<const Entry>();
}

bool Value::has(std::string_view key) const { return isRecord() && body<RecordBody>().find(key) != RecordBody::NONE; }

const Value& Value::operator[](std::string_view key) const
{
    const std::size_t found = isRecord() ? body<RecordBody>().find(key) : RecordBody::NONE;
    return found == RecordBody::NONE ? NOTHING : entries()[found].value;
}

Value& Value::at(std::string_view key)
{
    auto& record = own<RecordBody>(Type::Record);
    record.lent = true;
    return record.at(key);
}

void Value::set(std::string_view key, Value value) { own<RecordBody>(Type::Record).at(key) = std::move(value); }

bool Value::remove(std::string_view key)
{
    // has() keeps a shared body from being copied for an absent key. The key is copied because the
    // view may point into an entry that is moved or erased meanwhile.
    return has(key) && removeIf([key = std::string(key)](const Entry& entry) { return entry.key == key; });
}

std::size_t Value::removeIf(const std::function<bool(const Entry&)>& goes)
{
    return isRecord() ? own<RecordBody>(Type::Record).remove(goes) : 0;
}

bool Value::operator==(const Value& other) const
{
    if (_type != other._type)
        return false;
    switch (_type) {
    case Type::Undefined:
    case Type::Null:
        return true;
    case Type::Text:
        return text() == other.text();
    case Type::List:
        return std::ranges::equal(items(), other.items());
    case Type::Record:
        // Keys are unique, so equal sizes and one direction of lookup suffice. has() tells an
        // absent key from one whose value is undefined.
        return size() == other.size() && std::ranges::all_of(entries(), [&](const Entry& entry) {
            return other.has(entry.key) && entry.value == other[entry.key];
        });
    case Type::Bytes:
        return std::ranges::equal(bytes(), other.bytes());
    default:
        return _body.number == other._body.number;
    }
}

}
