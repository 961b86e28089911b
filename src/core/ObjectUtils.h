#pragma once

#include "core/Forward.h"
#include "runtime/Value.h"

#include <algorithm>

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

    // Calls the function with each item of a list or each value of a record, until it returns false. Any other input is
    // itself the only item.
    template <class F> static void forEach(Value input, F function)
    {
        const auto goesOn = [&](const Value& item) {
            if constexpr (std::same_as<std::invoke_result_t<F&, const Value&>, bool>)
                return function(item);
            function(item);
            return true;
        };
        if (input.isList())
            std::ranges::all_of(input.items(), goesOn);
        else if (input.isRecord())
            std::ranges::all_of(input.entries(), goesOn, &Value::Entry::value);
        else
            function(input);
    }

    // Returns the output with what the value holds, but without nested records. Their keys become paths, which begin
    // with the prefix: { "assets": { "a.png": 3 } } becomes { "assets/a.png": 3 }. Lists stay whole. If the value
    // itself isn't a record, its key is the prefix, or "null" without one.
    static Value flatten(const Value& value, std::string_view separator = "/", Value output = Value::record(),
        const std::string& prefix = {});

    // Returns a dump for debugging: a line with the description and the text of the value, and below it, indented by
    // one more tab, a dump of each item or entry.
    static std::string toIndentedString(
        const Value& value, const std::string& desc = {}, const std::string& indent = {});
    // Dumps all readable fields of a model, but of the models in them only what toJSON() writes.
    static std::string toIndentedString(
        const Model& model, const std::string& desc = {}, const std::string& indent = {});

    static constexpr auto DELETED = "--delete";
    static constexpr auto LIST = "--l";

private:
    static void merge(Value& target, const Value& source, bool deep);
};

}
