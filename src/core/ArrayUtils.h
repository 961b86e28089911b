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

// What lists of all kinds of items need beyond the standard library.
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

// The first one; false when there is none.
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
inline void removeNull(std::vector<Value>& list) { std::erase_if(list, &Value::isNull); }
// Null, undefined, false, 0, NaN and "".
inline void removeFalsy(std::vector<Value>& list) { std::erase_if(list, std::logical_not<Value>()); }

// One part of each item, named by a member or given by a function; an empty one for a null item.
template <class T, class Part> auto pluck(const std::vector<Ref<T>>& list, Part part)
{
    std::vector<std::decay_t<std::invoke_result_t<Part&, T&>>> parts;
    for (const auto& item : list)
        parts.push_back(item ? std::invoke(part, *item) : typename decltype(parts)::value_type());
    return parts;
}

// The items that all the other lists hold as well.
template <class T, class... Lists> std::vector<T> intersect(std::vector<T> list, const Lists&... others)
{
    std::erase_if(list, [&](const T& item) { return !(holds(others, item) && ...); });
    return list;
}
// The items that none of the other lists holds.
template <class T, class... Lists> std::vector<T> diff(std::vector<T> list, const Lists&... others)
{
    std::erase_if(list, [&](const T& item) { return (holds(others, item) || ...); });
    return list;
}
// With the items that the list does not hold yet.
template <class T, class... Lists> std::vector<T>& merge(std::vector<T>& list, const Lists&... others)
{
    const auto add = [&](const auto& other) {
        for (const auto& item : other)
            addOnce(list, item);
    };
    (add(others), ...);
    return list;
}

// Comparisons give -1, 0 or 1. What is neither smaller nor equal, such as not a number, counts as greater.
inline constexpr auto sortAscending = [](const auto& a, const auto& b) { return a < b ? -1 : a == b ? 0 : 1; };

// By a part of the items, which may be held by a Ref.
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

// The first of the comparisons that tells them apart counts.
template <class... Comparisons> auto sortStack(Comparisons... comparisons)
{
    return [=](const auto& a, const auto& b) {
        int order = 0;
        ((order = comparisons(a, b)) || ...);
        return order;
    };
}

// Keeps the order of equal items, and ends with any comparison, however odd its answers.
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

// Null for an empty list.
template <class T> const T* randomItem(const std::vector<T>& list)
{
    return list.empty() ? nullptr : &list[std::size_t(MathUtils::randomInt(0, int(list.size()) - 1))];
}

// The item at i becomes the one that was at i + steps.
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
