#pragma once

#include "core/Forward.h"
#include "core/MathUtils.h"
#include "runtime/Fn.h"
#include "runtime/Sort.h"
#include "runtime/Value.h"

#include <algorithm>
#include <functional>
#include <numeric>
#include <vector>

// Helpers for lists that the standard library lacks.
namespace core::ArrayUtils {

template <class T, class Item> bool holds(const std::vector<T>& list, const Item& item)
{
    return std::ranges::find(list, item) != list.end();
}

template <class T, class Item> void addOnce(std::vector<T>& list, const Item& item)
{
    if (!holds(list, item))
        list.push_back(item);
}

// Removes the first equal item. Returns false if there is none.
template <class T, class Item> bool remove(std::vector<T>& list, const Item& item)
{
    const auto found = std::ranges::find(list, item);
    if (found == list.end())
        return false;
    list.erase(found);
    return true;
}

template <class T, class Match> void removeWhere(std::vector<T>& list, Match match) { std::erase_if(list, match); }
template <class T> void removeNull(std::vector<Ref<T>>& list) { std::erase(list, nullptr); }
// Undefined values stay.
inline void removeNull(std::vector<Value>& list) { std::erase_if(list, &Value::isNull); }
// Removes null, undefined, false, 0, NaN and "".
inline void removeFalsy(std::vector<Value>& list) { std::erase_if(list, std::logical_not<Value>()); }

// Returns one part of each item, given by a member or a function. A null item gives an empty value.
template <class T, class Part> auto pluck(const std::vector<Ref<T>>& list, Part part)
{
    std::vector<std::decay_t<std::invoke_result_t<Part&, T&>>> parts;
    for (const auto& item : list)
        parts.push_back(item ? std::invoke(part, *item) : typename decltype(parts)::value_type());
    return parts;
}

// Returns the items that all the other lists hold, too.
template <class T, class... Lists> std::vector<T> intersect(std::vector<T> list, const Lists&... others)
{
    std::erase_if(list, [&](const T& item) { return !(holds(others, item) && ...); });
    return list;
}
// Returns the items that none of the other lists holds.
template <class T, class... Lists> std::vector<T> diff(std::vector<T> list, const Lists&... others)
{
    std::erase_if(list, [&](const T& item) { return (holds(others, item) || ...); });
    return list;
}
// Appends the items of the other lists that the list does not hold yet.
template <class T, class... Lists> std::vector<T>& merge(std::vector<T>& list, const Lists&... others)
{
    const auto add = [&](const auto& other) {
        for (const auto& item : other)
            addOnce(list, item);
    };
    (add(others), ...);
    return list;
}

// Comparisons return -1, 0 or 1. This one returns 1 if either value is NaN.
inline constexpr auto sortAscending = [](const auto& a, const auto& b) { return a < b ? -1 : a == b ? 0 : 1; };

// Compares items by one of their parts. The items may be Refs.
template <class Part> auto sortOn(Part part, bool ascending = true)
{
    return [part, ascending](const auto& a, const auto& b) {
        const auto of = [&part](const auto& item) {
            if constexpr (requires { std::invoke(part, item); })
                return std::invoke(part, item);
            else
                return std::invoke(part, *item);
        };
        const int order = sortAscending(of(a), of(b));
        return ascending ? order : -order;
    };
}

// Tries the comparisons in order until one finds a difference.
template <class... Comparisons> auto sortStack(Comparisons... comparisons)
{
    return [=](const auto& a, const auto& b) {
        int order = 0;
        ((order = comparisons(a, b)) || ...);
        return order;
    };
}

// Equal items keep their order. Safe even if the comparison contradicts itself.
template <class T, class Compare> void sort(std::vector<T>& list, Compare compare)
{
    sortStable(list, [&](const T& one, const T& other) { return compare(one, other) < 0; });
}

template <class T> std::vector<T>& shuffle(std::vector<T>& list, const Fn<double()>& random = MathUtils::random)
{
    for (std::size_t i = list.size(); i-- > 1;)
        std::swap(list[i], list[std::size_t(random() * double(i + 1))]);
    return list;
}

// Returns null for an empty list.
template <class T> const T* randomItem(const std::vector<T>& list)
{
    return list.empty() ? nullptr : &list[std::size_t(MathUtils::randomInt(0, int(list.size()) - 1))];
}

// The item at i becomes the one that was at i + steps. `steps` may be negative, but not below minus the list's size.
template <class T> std::vector<T>& rotateItems(std::vector<T>& list, int steps)
{
    if (!list.empty())
        std::ranges::rotate(list, list.begin() + (steps + std::ssize(list)) % std::ssize(list));
    return list;
}

template <class T, class F> auto map(const std::vector<T>& list, F function)
{
    std::vector<std::decay_t<std::invoke_result_t<F&, const T&>>> mapped;
    std::ranges::transform(list, std::back_inserter(mapped), std::ref(function));
    return mapped;
}
// Returns the results with all matching items added.
template <class T, class Match>
std::vector<T> filter(const std::vector<T>& list, Match match, std::vector<T> results = {})
{
    std::ranges::copy_if(list, std::back_inserter(results), std::ref(match));
    return results;
}
template <class T, class... Lists> std::vector<T>& concat(std::vector<T>& list, const Lists&... others)
{
    (list.insert(list.end(), others.begin(), others.end()), ...);
    return list;
}

inline double sum(const std::vector<double>& list) { return std::accumulate(list.begin(), list.end(), 0.0); }
inline double mean(const std::vector<double>& list) { return list.empty() ? 0 : sum(list) / double(list.size()); }

}
