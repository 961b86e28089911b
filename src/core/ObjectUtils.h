#pragma once

#include "core/Forward.h"
#include "runtime/Value.h"

namespace core {

// Merges, compares and flattens plain data.
class ObjectUtils {
public:
    // The target with every key of the sources, the later ones winning. Lists merge position by position.
    template <class... Sources> static Value extend(Value target, const Sources&... sources)
    {
        (merge(target, sources, false), ...);
        return target;
    }
    // Merges the lists and records under the same key, too.
    template <class... Sources> static Value extendDeep(Value target, const Sources&... sources)
    {
        (merge(target, sources, true), ...);
        return target;
    }

    // The save patch that turns the old value into the new one, null when they do not differ: DELETED, a record of
    // patches by key (of a list by position, marked with LIST), or the new value whole.
    static Value diff(const Value& former, const Value& now);
    // Throws a DataError when the patch names a position far beyond the end of a list.
    static void applyPatch(Value& value, const Value& patch);

    // Nothing equals nothing; texts, numbers and flags are compared as numbers when they are of different kinds.
    static bool equalLoosely(const Value& one, const Value& other);

    // One record from the path of keys to each value that is no record: { "assets": { "a.png": 3 } } gives
    // "assets/a.png".
    static Value flatten(const Value& value, std::string_view separator = "/");

    static constexpr auto DELETED = "--delete";
    static constexpr auto LIST = "--l";

private:
    static void merge(Value& target, const Value& source, bool deep);
};

}
