#pragma once

#include "core/Deferred.h"
#include "runtime/Animation.h"

namespace core {

// Promises that wait for time or for several others. Plain values are accepted for promises, and a promise of a list
// for any `List`.

// Resolves with the value after a time span.
template <class T> Promise<ValueOf<T>> delay(T value, Millis span)
{
    const Deferred<ValueOf<T>> deferred;
    Loop::current().after(span, [deferred, value = std::move(value)] { deferred.resolve(value); });
    return deferred.promise();
}
inline Promise<> delay(Millis span) { return delay(resolvedWith(), span); }

template <class T> Promise<T> Promise<T>::wait(Millis span) const
{
    if constexpr (std::is_void_v<T>)
        return then([span] { return delay(span); });
    else
        return then([span](const T& value) { return delay(value, span); });
}

// Resolves when the animation completes, after its own callback, or at once if there is no animation or it has no
// duration. An animation that is ended early never completes, so `safe` waits for the time of one pass instead.
Promise<> delayTween(const Ref<Animation>& animation, bool safe = false);

// Resolves with the value, or rejects if that takes longer than the time span.
template <class T> Promise<ValueOf<T>> timeout(T value, Millis span)
{
    const Deferred<ValueOf<T>> deferred;
    Loop::current().after(span, [deferred] { deferred.reject({ Failure::Kind::Outside, "Promise timed out." }); });
    deferred.resolve(resolvedWith(std::move(value)));
    return deferred.promise();
}

// A callback for a tuple that takes its items one by one: all(team, match).then(spread([](Ref<Team> team, ...
template <class F> auto spread(F function)
{
    return [function = std::move(function)](const auto& items) { return std::apply(function, items); };
}

// Resolves with a tuple of all values, or rejects with the first failure.
inline Promise<std::tuple<>> all()
{
    return resolvedWith().then([] { return std::tuple(); });
}
template <class... Items> Promise<std::tuple<Held<ValueOf<Items>>...>> all(Items... items)
{
    struct Gathered {
        Deferred<std::tuple<Held<ValueOf<Items>>...>> all;
        std::tuple<std::optional<Held<ValueOf<Items>>>...> values;
        std::size_t left = sizeof...(Items);
    };
    const auto gathered = std::make_shared<Gathered>();
    const auto gather = [gathered](auto item, auto& place) {
        const auto store = [gathered, &place](const auto& value) {
            place = value;
            if (--gathered->left == 0)
                gathered->all.resolve(std::apply([](auto&... each) { return std::tuple(*each...); }, gathered->values));
        };
        resolvedWith(std::move(item)).then(store, [gathered](const Failure& failure) {
            gathered->all.reject(failure);
        });
    };
    resolvedWith().then([gathered, gather, items...] {
        std::apply([&](auto&... places) { (gather(items, places), ...); }, gathered->values);
    });
    return gathered->all.promise();
}

// Resolves with the values of all items in their order, or rejects with the first failure.
template <class Item> Promise<std::vector<Held<ValueOf<Item>>>> all(std::vector<Item> list)
{
    using Values = std::vector<Held<ValueOf<Item>>>;
    struct Gathered {
        Deferred<Values> all;
        std::vector<std::optional<typename Values::value_type>> values;
        std::size_t left = 0;

        void end()
        {
            Values found;
            for (auto& value : values)
                found.push_back(std::move(*value));
            all.resolve(std::move(found));
        }
    };
    const auto gathered = std::make_shared<Gathered>();
    gathered->values.resize(gathered->left = list.size());
    resolvedWith().then([gathered, list = std::move(list)] {
        if (list.empty())
            gathered->end();
        for (std::size_t i = 0; i < list.size(); ++i) {
            const auto store = [gathered, i](const Held<ValueOf<Item>>& value) {
                gathered->values[i] = value;
                if (--gathered->left == 0)
                    gathered->end();
            };
            resolvedWith(list[i]).then(store, [gathered](const Failure& failure) { gathered->all.reject(failure); });
        }
    });
    return gathered->all.promise();
}

// Resolves with the values of all items by their names, or rejects with the first failure.
template <class Item> auto all(std::map<std::string, Item> record)
{
    std::vector<std::string> names;
    std::vector<Item> items;
    for (auto& [name, item] : record) {
        names.push_back(name);
        items.push_back(std::move(item));
    }
    return all(std::move(items)).then([names](const auto& values) {
        std::map<std::string, Held<ValueOf<Item>>> named;
        for (std::size_t i = 0; i < names.size(); ++i)
            named[names[i]] = values[i];
        return named;
    });
}

template <class List> using ItemOf = typename ValueOf<List>::value_type;

// Resolves with the first howMany values, in the order in which they come. Rejects if too many items fail.
template <class List> auto some(List list, std::size_t howMany)
{
    using Value = Held<ValueOf<ItemOf<List>>>;
    return resolvedWith(std::move(list)).then([howMany](const ValueOf<List>& items) {
        const Failure tooFew(Failure::Kind::Outside, "Too few Promises were resolved.");
        const Deferred<std::vector<Value>> deferred;
        if (items.size() < howMany)
            deferred.reject(tooFew);
        else if (!howMany)
            deferred.resolve(std::vector<Value>());
        const auto came = std::make_shared<std::vector<Value>>();
        const auto spare = std::make_shared<std::size_t>(items.size() - howMany);
        for (const auto& item : items) {
            const auto collect = [=](const Value& value) {
                came->push_back(value);
                if (came->size() == howMany)
                    deferred.resolve(*came);
            };
            resolvedWith(item).then(collect, [=] {
                if ((*spare)-- == 0)
                    deferred.reject(tooFew);
            });
        }
        return deferred.promise();
    });
}

// Resolves with the first value that comes. Rejects if all items fail.
template <class List> auto any(List list)
{
    const auto none = [](const Failure& failure) -> std::vector<Held<ValueOf<ItemOf<List>>>> {
        if (failure.code() == "Too few Promises were resolved.")
            throw Failure(Failure::Kind::Outside, "No Promises were resolved.");
        throw failure;
    };
    return some(std::move(list), 1).otherwise(none).then([](const auto& came) { return came.front(); });
}

// Calls function(value, index) for each item when its value comes, and resolves with all results.
template <class List, class F> auto map(List list, F function)
{
    return resolvedWith(std::move(list)).then([function](const ValueOf<List>& items) {
        using Item = Held<ValueOf<ItemOf<List>>>;
        const auto mapped = [&](std::size_t i) {
            return resolvedWith(items[i]).then(
                [function, i](const Item& item) mutable { return optionally(function, item, i); });
        };
        std::vector<decltype(mapped(0))> all_;
        for (std::size_t i = 0; i < items.size(); ++i)
            all_.push_back(mapped(i));
        return all(std::move(all_));
    });
}

template <class Items, class T, class F>
Promise<T> reduceFrom(std::size_t start, const Items& items, F function, Promise<T> reduced)
{
    for (std::size_t i = start; i < items.size(); ++i)
        reduced = all(reduced, items[i])
                      .then([function, i](const auto& both) mutable {
                          return optionally(function, std::get<0>(both), std::get<1>(both), i);
                      })
                      .then([](T next) { return next; }); // the function may return another type
    return reduced;
}

// Resolves with the result of function(result so far, value, index), called for each item in order.
template <class List, class T, class F> Promise<T> reduce(List list, F function, T initial)
{
    return resolvedWith(std::move(list)).then([function, initial](const ValueOf<List>& items) {
        return reduceFrom(0, items, function, resolvedWith(initial));
    });
}
// Begins with the value of the first item, and calls the function for the others. An empty list gives an empty value.
template <class List, class F> auto reduce(List list, F function)
{
    return resolvedWith(std::move(list)).then([function](const ValueOf<List>& items) {
        using T = Held<ValueOf<ItemOf<List>>>;
        return reduceFrom(1, items, function, items.empty() ? resolvedWith(T()) : resolvedWith(items[0]));
    });
}

}
