#pragma once

#include "core/Forward.h"
#include "runtime/Value.h"

namespace core {

// Merges, compares and flattens plain data.
class ObjectUtils {
public:
    // Returns the target with all keys of the sources. Later sources win. The keys of a list are its positions.
    template <class... Sources> static Value extend(Value target, const Sources&... sources)
    {
        (merge(target, sources, false), ...);
        return target;
    }
    // Like extend(), but also merges lists and records under the same key instead of replacing them.
    template <class... Sources> static Value extendDeep(Value target, const Sources&... sources)
    {
        (merge(target, sources, true), ...);
        return target;
    }

    // Returns the patch that turns the old value into the new one, or null if they are loosely equal. A patch is
    // DELETED, a record of patches by key (for a list, by position and marked with LIST), or the whole new value.
    static Value diff(const Value& former, const Value& now);
    // Throws a DataError when the patch names a position far beyond the end of a list.
    static void applyPatch(Value& value, const Value& patch);

    // Undefined and null are equal. Texts, numbers and flags of different kinds are compared as numbers.
    static bool equalLoosely(const Value& one, const Value& other);

    // Returns a record without nested ones, whose keys are paths:
    // { "assets": { "a.png": 3 } } becomes { "assets/a.png": 3 }. Lists stay whole. If the value itself
    // isn't a record, it is returned under the key "null".
    static Value flatten(const Value& value, std::string_view separator = "/");

    static constexpr auto DELETED = "--delete";
    static constexpr auto LIST = "--l";

private:
    static void merge(Value& target, const Value& source, bool deep);
};

}
