/*
 * Merges, compares, patches and prints trees of plain values by recursion. diff() and applyPatch()
 * are two halves of one format: null means no change, DELETED removes, a record marked with LIST
 * goes to patchList(), another record to patchRecord(), and anything else replaces the value. Both
 * halves must change together. Lists are addressed by positions written as texts, which
 * positionOf() turns back into numbers.
 */
#include "core/ObjectUtils.h"

#include "core/Fields.h"
#include "runtime/DataError.h"

#include <algorithm>
#include <charconv>

namespace core {

// Positions that one patch may skip in lists, all together. A patch that skips more tries to fill the memory.
static constexpr std::size_t MOST_GAPS = 10'000;

// Calls the function with each key of a record, or each position of a list, and its value.
template <class F> static void forEachKey(const Value& value, F&& function)
{
    // Relies on items() being empty for a record and entries() for a list, so that one loop at
    // most does the work.
    for (std::size_t i = 0; i < value.items().size(); ++i)
        function(std::to_string(i), value[i]);
    for (const auto& [key, member] : value.entries())
        function(key, member);
}

// Accepts a key only if all of it is a number: "12" gives 12, while "", "-1" and "12a" give the
// largest std::size_t, which callers see as far beyond the end of a list.
static std::size_t positionOf(std::string_view key)
{
    std::size_t position = 0;
    const char* const end = key.data() + key.size();
    const auto [behind, error] = std::from_chars(key.data(), end, position);
    return !key.empty() && error == std::errc() && behind == end ? position : std::size_t(-1);
}

// Returns the value under a key, to write to. A list becomes a record if the key is neither one of its positions nor
// the next one.
static Value& placeOf(Value& target, const std::string& key)
{
    if (!target.isList())
        return target.at(key);
    const std::size_t position = positionOf(key);
    // For a list of two items, "1" is an item and "2" the next place, but "5" or "x" turns the
    // list into a record with the keys "0" and "1".
    if (position <= target.size())
        return target.at(position);
    Value record = Value::record();
    forEachKey(target, [&](const std::string& each, const Value& item) { record.set(each, item); });
    target = std::move(record);
    return target.at(key);
}

void ObjectUtils::merge(Value& target, const Value& source, bool deep)
{
    if (!target)
        target = Value::record();
    forEachKey(source, [&](const std::string& key, const Value& value) {
        Value& place = placeOf(target, key);
        if (!deep || !(value.isList() || value.isRecord())) {
            place = value;
            return;
        }
        // Only a plain value gives way here. A list or record stays, even if the source has the
        // other kind, and takes the keys of the source.
        if (!place.isList() && !place.isRecord())
            place = value.isList() ? Value::list() : Value::record();
        merge(place, value, true);
    });
}

// Turning [1, 2, 3] into [1, 5] gives { "1": 5, "2": DELETED, LIST: 1 }. Null as the result for a
// child means that it needs no entry.
Value ObjectUtils::diff(const Value& former, const Value& now)
{
    if (!former.isNothing() && now.isNothing())
        return DELETED;
    const bool lists = former.isList() && now.isList();
    if (!lists && !(former.isRecord() && now.isRecord()))
        return equalLoosely(former, now) ? nullptr : now;

    Value patch = nullptr;
    const auto compare = [&](const std::string& key, const Value& old, const Value& next) {
        Value change = diff(old, next);
        if (!change.isNothing())
            patch.set(key, std::move(change));
    };
    if (lists) {
        // Goes up to the longer length, so that both added and dropped items are compared.
        for (std::size_t i = 0; i < std::max(former.size(), now.size()); ++i)
            compare(std::to_string(i), former[i], now[i]);
        // The mark is set only after a real change, or equal lists would give a patch, too.
        if (!patch.isNull())
            patch.set(LIST, 1);
        return patch;
    }
    for (const auto& [key, value] : former.entries())
        compare(key, value, now[key]);
    for (const auto& [key, value] : now.entries())
        if (!former.has(key))
            compare(key, {}, value);
    return patch;
}

static void patch(Value& value, const Value& changes, std::size_t& gaps);

static void patchList(Value& list, const Value& changes, std::size_t& gaps)
{
    for (const auto& [key, change] : changes.entries()) {
        if (key == ObjectUtils::LIST)
            continue;
        // Counts the places skipped: position 7 in a list of 3 gives 4, and a position within the
        // list 0. A key that is no number gives a huge gap and throws below.
        const std::size_t position = positionOf(key), gap = position - std::min(position, list.size());
        if (gap > gaps)
            throw DataError("A patch beyond the end of a list: " + key);
        // Shared by all nested lists of the patch. The check above keeps this unsigned number from
        // wrapping.
        gaps -= gap;
        patch(list.at(position), change, gaps);
    }
    std::size_t length = list.size();
    // Deleted items at the end are cut off, along with other empty ones there. Those in the middle
    // stay as null, so that later items keep their positions.
    while (length && list[length - 1].isNothing())
        --length;
    if (length < list.size())
        list.resize(length);
}

static void patchRecord(Value& record, const Value& changes, std::size_t& gaps)
{
    const auto isDeleted = [](const Value& change) { return change.text() == ObjectUtils::DELETED; };
    bool deletes = false;
    for (const auto& [key, change] : changes.entries())
        if (isDeleted(change))
            deletes = true;
        else
            patch(record.at(key), change, gaps);
    // Removes the keys themselves, in one pass after the other changes. Passing DELETED on to
    // patch() would leave them behind with null.
    if (deletes)
        record.removeIf([&](const Value::Entry& entry) { return isDeleted(changes[entry.key]); });
}

static void patch(Value& value, const Value& changes, std::size_t& gaps)
{
    if (changes.isNothing())
        return;
    // Must come before the next case, which would store the mark as an ordinary text.
    if (changes.text() == ObjectUtils::DELETED) {
        value = nullptr;
    } else if (!changes.isRecord()) {
        value = changes;
    } else if (changes.has(ObjectUtils::LIST)) {
        // The list that the patch was made for may be gone by now.
        if (!value.isList())
            value = Value::list();
        patchList(value, changes, gaps);
    } else {
        if (!value.isRecord())
            value = Value::record();
        patchRecord(value, changes, gaps);
    }
}

// Changes the value in place: if a DataError is thrown, the changes made until then remain.
void ObjectUtils::applyPatch(Value& value, const Value& changes)
{
    std::size_t gaps = MOST_GAPS;
    patch(value, changes, gaps);
}

bool ObjectUtils::equalLoosely(const Value& one, const Value& other)
{
    const auto isBasic = [](const Value& value) { return value.isFlag() || value.isNumber() || value.isText(); };
    if (one.isNothing() || other.isNothing())
        return one.isNothing() && other.isNothing();
    if (one.type() == other.type() || (!isBasic(one) && !isBasic(other)))
        return one == other;
    // A list or record is compared by its text. The second call then has two basic values, so the
    // recursion ends.
    if (!isBasic(one))
        return equalLoosely(one.toText(), other);
    if (!isBasic(other))
        return equalLoosely(one, other.toText());
    return one.toNumber() == other.toNumber();
}

Value ObjectUtils::flatten(const Value& value, std::string_view separator, Value output, const std::string& prefix)
{
    if (!value.isRecord())
        output.set(prefix.empty() ? "null" : prefix, value);
    for (const auto& [key, member] : value.entries()) {
        const auto path = prefix.empty() ? key : prefix + std::string(separator) + key;
        // The same output is handed down and back, so all levels fill one record. An empty nested
        // record leaves no entry.
        output = flatten(member, separator, std::move(output), path);
    }
    return output;
}

std::string ObjectUtils::toIndentedString(const Value& value, const std::string& desc, const std::string& indent)
{
    auto text = indent + desc + ": " + value.toText() + "\n";
    forEachKey(value,
        [&](const std::string& key, const Value& member) { text += toIndentedString(member, key, indent + "\t"); });
    return text;
}

std::string ObjectUtils::toIndentedString(const Model& model, const std::string& desc, const std::string& indent)
{
    Value readable = Value::record();
    for (const auto& field : model.fields().all())
        if (field.get)
            readable.set(field.name, field.get(model));
    return toIndentedString(readable, desc, indent);
}

}
