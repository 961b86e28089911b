/*
 * Converts between values and AMF, a binary format in which each value begins with a marker byte.
 * Repeated texts, object formats and values can be given as an index into tables of what came
 * before, so reader and writer must fill these tables in exactly the same order. The reader checks
 * lengths against the remaining input, counts the memory it fills and throws DataError on bad
 * data. The writer refers back only to texts and to its single object format, and writes all other
 * values in full.
 */
#include "runtime/Amf.h"

#include "runtime/DataError.h"
#include "runtime/Text.h"
#include "runtime/TextHash.h"

#include <bit>
#include <cmath>
#include <deque>
#include <unordered_map>

namespace runtime {

namespace {

    // The order is part of the format: a marker is stored as its number, from 0 for UNDEFINED to
    // 17 for DICTIONARY, so none may be moved or inserted between others.
    enum Marker : std::uint8_t {
        UNDEFINED,
        NULL_,
        FALSE_,
        TRUE_,
        INTEGER,
        REAL,
        TEXT,
        XML_DOCUMENT,
        DATE,
        LIST,
        OBJECT,
        XML,
        BYTES,
        INTEGERS,
        UNSIGNEDS,
        REALS,
        VALUES,
        DICTIONARY
    };

    // Limits how deeply read() may call itself, since nested data would otherwise use up the
    // stack.
    constexpr int DEPTH = 512;
    // Bytes of memory that the data may fill. A small input can grow without limit by repeating itself through
    // references.
    constexpr std::size_t LARGEST = 1 << 28;

    class AmfReader {
    public:
        explicit AmfReader(std::span<const std::uint8_t> data)
            : _data(data)
        {
        }

        Value read()
        {
            if (_depth == DEPTH)
                throw DataError("AMF nests too deeply");
            ++_depth;
            Value value = readMarked(Marker(byte()));
            --_depth;
            return value;
        }

    private:
        struct Traits {
            bool dynamic;
            std::vector<std::string_view> members;
        };
        // A value that later data can refer to, once it is complete.
        struct Known {
            Value value;
            // The memory counted while the value was read, including all values inside it. It is
            // counted again for each reference, as that yields another copy.
            std::size_t size = 0;
            bool whole = false;
        };

        Value readMarked(Marker marker)
        {
            switch (marker) {
            case UNDEFINED:
                return {};
            case NULL_:
                return nullptr;
            case FALSE_:
                return false;
            case TRUE_:
                return true;
            // The shift to the left brings the sign of the 29 bits to the top, and the shift back
            // spreads it: 0x1FFFFFFF becomes -1.
            case INTEGER:
                // The number has 29 bits including its sign.
                return std::int32_t(number() << 3) >> 3;
            case REAL:
                return real();
            case TEXT:
                return copied(text());
            case XML_DOCUMENT:
            case XML:
                // XML is stored like a text, but its references count among the values in _known
                // and not in _texts.
                return known([&](std::size_t size) { return copied(characters(size)); });
            case DATE:
                return known([&](std::size_t) { return Value::date(real()); });
            case LIST:
                return known([&](std::size_t size) { return list(size); });
            case OBJECT:
                return known([&](std::size_t header) { return object(header); });
            case BYTES:
                // takeBytes() comes first, so a size beyond the end of the input throws before
                // anything is counted or copied.
                return known([&](std::size_t size) {
                    const auto bytes = takeBytes(size);
                    grow(size);
                    return Value(Bytes(bytes.begin(), bytes.end()));
                });
            case INTEGERS:
                return vector(4, [&] { return Value(std::int32_t(fixed<std::uint32_t>())); });
            case UNSIGNEDS:
                return vector(4, [&] { return Value(fixed<std::uint32_t>()); });
            case REALS:
                return vector(8, [&] { return Value(real()); });
            // An item takes at least 1 byte, its marker. vector() also recognises this kind by
            // that size.
            case VALUES:
                return vector(1, [&] { return read(); });
            case DICTIONARY:
                return known([&](std::size_t size) { return dictionary(size); });
            }
            throw DataError("Unknown AMF marker");
        }

        // Reads a value with the given function, or returns the earlier value that the data refers to.
        template <class F> Value known(F&& make)
        {
            // The lowest bit tells whether the value follows. A header of 7 means that it does,
            // with 3 as its size; a header of 4 refers to entry 2 of _known.
            const std::uint32_t header = number();
            if (!(header & 1)) {
                const Known& former = at(_known, header >> 1);
                // A value enters the table before its content is read, so the content could refer
                // to it while it is unfinished.
                if (!former.whole)
                    throw DataError("AMF value inside itself");
                grow(former.size);
                return former.value;
            }
            // The entry is made before the content is read, because values inside get later
            // indexes. It is found again by index, since the table may have moved in memory by
            // then.
            const std::size_t place = _known.size(), before = _size;
            grow(sizeof(Known));
            _known.emplace_back();
            Value value = make(header >> 1);
            _known[place] = { value, _size - before, true };
            return value;
        }

        Value list(std::size_t size)
        {
            // The named members come before the numbered items, even if there are none and only
            // the empty name is there.
            std::vector<Value::Entry> named;
            members(named);
            std::vector<Value> items;
            reserve(items, size, 1);
            for (std::size_t i = 0; i < size; ++i)
                items.push_back(read());
            if (named.empty())
                return items;
            // A list that also has named members becomes a record.
            for (std::size_t i = 0; i < size; ++i)
                named.push_back({ std::to_string(i), std::move(items[i]) });
            return named;
        }

        Value object(std::size_t header)
        {
            // known() has already removed the lowest bit, so the next one now tells whether a new
            // format follows or the rest is an index into _traits. The writer's 0b1011 arrives as
            // 0b101: a new format, described by 0b10.
            if (header & 1)
                _traits.push_back(readTraits(header >> 1));
            const Traits& traits = header & 1 ? _traits.back() : at(_traits, header >> 1);
            std::vector<Value::Entry> entries;
            reserve(entries, traits.members.size(), 1);
            // The values of fixed members carry no names and follow in the order of the format.
            // Dynamic members come after them, each with its name.
            for (const std::string_view name : traits.members)
                entries.push_back(entry(name));
            if (traits.dynamic)
                members(entries);
            return entries;
        }

        Traits readTraits(std::size_t header)
        {
            if (header & 1)
                throw DataError("AMF object with a format of its own");
            Traits traits { bool(header & 2), {} };
            // Read although it isn't used: this moves past the name and enters it in _texts,
            // without which later references would be off.
            text(); // the name of the object's class
            reserve(traits.members, header >> 2, 1);
            for (std::size_t i = 0; i < header >> 2; ++i)
                traits.members.push_back(text());
            return traits;
        }

        // Reads named members up to the empty name.
        void members(std::vector<Value::Entry>& entries)
        {
            for (std::string_view name = text(); !name.empty(); name = text())
                entries.push_back(entry(name));
        }

        Value::Entry entry(std::string_view name)
        {
            grow(sizeof(Value::Entry) + name.size());
            return { std::string(name), read() };
        }

        template <class F> Value vector(std::size_t itemSize, F&& item)
        {
            return known([&](std::size_t size) {
                byte(); // whether the length of the vector is fixed
                // Only vectors of arbitrary values name a class, and they are the ones with an
                // item size of 1.
                if (itemSize == 1)
                    text(); // the name of the items' class
                std::vector<Value> items;
                reserve(items, size, itemSize);
                for (std::size_t i = 0; i < size; ++i)
                    items.push_back(item());
                return Value(std::move(items));
            });
        }

        Value dictionary(std::size_t size)
        {
            byte(); // whether the dictionary holds its keys weakly
            std::vector<Value::Entry> entries;
            // An entry takes at least 2 bytes, one for the key and one for the value.
            reserve(entries, size, 2);
            for (std::size_t i = 0; i < size; ++i) {
                // Keys can be values of any type, but a record has only text names, so they are
                // converted.
                const std::string key = read().toText();
                entries.push_back(entry(key));
            }
            return entries;
        }

        Value copied(std::string_view text)
        {
            // Counted for each copy, since a reference of a few bytes can stand for a long text.
            grow(text.size());
            return text;
        }

        std::string_view text()
        {
            const std::uint32_t header = number();
            if (!(header & 1))
                return at(_texts, header >> 1);
            const std::string_view text = characters(header >> 1);
            // An empty text gets no index. The writer follows the same rule, or all later indexes
            // would differ.
            if (!text.empty())
                _texts.push_back(text);
            return text;
        }

        std::string_view characters(std::size_t size) { return asText(takeBytes(size)); }

        // Reads a number of up to four bytes. Each has 7 bits, except the fourth, which has 8.
        std::uint32_t number()
        {
            // The top bit of the first three bytes says that another follows. The bytes 0x81 0x00
            // give 1 << 7 | 0, which is 128.
            std::uint32_t number = 0;
            for (int i = 0; i < 3; ++i) {
                const std::uint8_t next = byte();
                number = number << 7 | (next & 127);
                if (next < 128)
                    return number;
            }
            // Three times 7 bits and these 8 make the 29 bits that a number can have.
            return number << 8 | byte();
        }

        template <class T> T fixed()
        {
            T number = 0;
            // The highest byte comes first.
            for (const std::uint8_t next : takeBytes(sizeof(T)))
                number = T(number << 8 | next);
            return number;
        }
        double real() { return std::bit_cast<double>(fixed<std::uint64_t>()); }
        std::uint8_t byte() { return takeBytes(1)[0]; }

        std::span<const std::uint8_t> takeBytes(std::size_t size)
        {
            // All input is taken here, so this check keeps every read within the data.
            if (size > _data.size())
                throw DataError("AMF ends too early");
            const auto taken = _data.first(size);
            _data = _data.subspan(size);
            return taken;
        }

        template <class Table> static const typename Table::value_type& at(const Table& table, std::size_t index)
        {
            if (index >= table.size())
                throw DataError("AMF refers to nothing");
            return table[index];
        }

        // Throws if the rest of the data can't hold so many items.
        template <class T> void reserve(std::vector<T>& items, std::size_t count, std::size_t itemSize)
        {
            // Dividing avoids the overflow that count * itemSize could have. With 100 bytes left,
            // 12 items of 8 bytes are the most. The check comes before the allocation, so a false
            // count can't claim memory.
            if (count > _data.size() / itemSize)
                throw DataError("AMF ends too early");
            grow(count * sizeof(T));
            items.reserve(count);
        }

        void grow(std::size_t bytes)
        {
            // The sum only rises during a read, even for memory that is released again.
            _size += bytes;
            if (_size > LARGEST)
                throw DataError("AMF grows too large");
        }

        std::span<const std::uint8_t> _data;
        int _depth = 0;
        std::size_t _size = 0;
        // Views into the input, which must therefore outlive the reader.
        std::vector<std::string_view> _texts;
        std::vector<Known> _known;
        // A deque, because object() holds a reference to its format while nested objects add
        // theirs. Growing a vector would invalidate that reference.
        std::deque<Traits> _traits;
    };

    class Writer {
    public:
        Bytes out;

        void write(const Value& value)
        {
            switch (value.type()) {
            case Value::Type::Undefined:
                return byte(UNDEFINED);
            case Value::Type::Null:
                return byte(NULL_);
            case Value::Type::Flag:
                return byte(value.flag() ? TRUE_ : FALSE_);
            case Value::Type::Number:
                return writeNumber(value.number());
            case Value::Type::Text:
                byte(TEXT);
                return text(value.text());
            case Value::Type::Date:
                byte(DATE);
                // A date has no size, so just the bit matters that says its value follows.
                header(0);
                return real(value.date());
            case Value::Type::Bytes:
                byte(BYTES);
                header(value.bytes().size());
                out.insert(out.end(), value.bytes().begin(), value.bytes().end());
                return;
            case Value::Type::List:
                byte(LIST);
                header(value.size());
                // The empty name ends the named members, of which a list has none.
                text("");
                for (const Value& item : value.items())
                    write(item);
                return;
            case Value::Type::Record:
                return value.has("") ? writeDictionary(value) : writeObject(value);
            }
        }

    private:
        void writeNumber(double value)
        {
            constexpr double limit = 1 << 28;
            // Integers reach from -2^28 to 2^28 - 1. Fractions, NaN, infinities and larger numbers
            // are written as doubles, and so is -0, whose sign an integer would lose.
            if (value != std::trunc(value) || std::signbit(value) != (value < 0) || value < -limit || value >= limit) {
                byte(REAL);
                return real(value);
            }
            byte(INTEGER);
            // Keeps the 29 bits of the number: -1 becomes 0x1FFFFFFF, which the reader turns back.
            number(std::uint32_t(std::int32_t(value)) & 0x1FFFFFFF);
        }

        // The first object comes with its traits (no class, no fixed members), to which later ones refer.
        void writeObject(const Value& value)
        {
            byte(OBJECT);
            if (std::exchange(_knowsObject, true)) {
                // The value follows, but its format is entry 0, the only one that this writer ever
                // defines.
                byte(0b0001);
            } else {
                // From the lowest bit: the value follows, its format follows, it isn't encoded by
                // its class, and it has dynamic members. The bits above count the fixed members,
                // here 0.
                byte(0b1011);
                text("");
            }
            for (const auto& [name, member] : value.entries()) {
                text(name);
                write(member);
            }
            text("");
        }

        // Writes a record with an empty key, which would mean the end of an object.
        void writeDictionary(const Value& value)
        {
            byte(DICTIONARY);
            header(value.size());
            // The keys are not held weakly.
            byte(0);
            for (const auto& [name, member] : value.entries()) {
                // Keys of a dictionary are full values with a marker, unlike the names of an
                // object. That is why an empty one can be told from the end.
                byte(TEXT);
                text(name);
                write(member);
            }
        }

        void text(std::string_view text)
        {
            if (!text.empty()) {
                // A new text gets the number of texts before it as its index. The table holds
                // views, so the texts must stay in place until writing is done.
                const auto [known, isNew] = _texts.try_emplace(text, _texts.size());
                if (!isNew)
                    return number(std::uint32_t(known->second << 1));
            }
            header(text.size());
            out.insert(out.end(), text.begin(), text.end());
        }

        // Writes the size of a value that follows, as opposed to a reference to an earlier one.
        void header(std::size_t size)
        {
            // One of the 29 bits of a number is taken by the flag, which leaves 28 for the size.
            if (size >= 1 << 28)
                throw DataError("Too large for AMF");
            number(std::uint32_t(size << 1 | 1));
        }

        void number(std::uint32_t value)
        {
            // Below 2^21 three groups of 7 bits suffice, and leading groups of zeros are left out.
            // 128 skips the first shift, writes 0x81 for the second and ends with 0x00.
            if (value < 1 << 21) {
                for (int shift : { 14, 7 })
                    if (value >> shift)
                        byte(std::uint8_t(value >> shift | 128));
                return byte(value & 127);
            }
            // Larger numbers take all four bytes, and the last one holds 8 bits, so the shifts are
            // one higher than multiples of 7.
            for (int shift : { 22, 15, 8 })
                byte(std::uint8_t(value >> shift | 128));
            byte(std::uint8_t(value));
        }

        void real(double value)
        {
            const auto bits = std::bit_cast<std::uint64_t>(value);
            for (int shift = 56; shift >= 0; shift -= 8)
                byte(std::uint8_t(bits >> shift));
        }

        void byte(std::uint8_t value) { out.push_back(value); }

        std::unordered_map<std::string_view, std::size_t, TextHash> _texts;
        bool _knowsObject = false;
    };

}

// Reads a single value. Each call has its own reader, so references reach no further back than the
// start of these bytes.
Value readAmf(std::span<const std::uint8_t> bytes) { return AmfReader(bytes).read(); }

Bytes writeAmf(const Value& value)
{
    Writer writer;
    writer.write(value);
    // Moved explicitly, because a member of a local object would otherwise be copied on return.
    return std::move(writer.out);
}

}
