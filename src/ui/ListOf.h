#pragma once

#include "ui/Boxed.h"
#include "ui/InfiniteContainer.h"

namespace ui {

// A row for items of class T. A null item stands for the titles of the columns.
template <class T, class Base = InfiniteContainerItem> class RowOf : public Base {
public:
    using Base::Base;
    using Item = T;

    void setData(Ref<Object> item) final { show(Ref<T>::of(std::move(item))); }

protected:
    virtual void show(const Ref<T>& item) = 0;
};

// A list of items of class T.
template <class T, class List = InfiniteList> class ListOf : public List {
public:
    using List::List;

    // Whether the list begins with a row for the titles of the columns. Set this before the items.
    bool titled = false;
    // Called for each tap on an item, but not on the titles.
    Fn<void(const Ref<T>& item)> select;

    // Replaces the items and scrolls to the start.
    void show(const std::vector<Ref<T>>& items) { List::setItems(rowsFor(items)); }
    // Shows plain values, each in a Boxed.
    template <class V>
    void show(const std::vector<V>& values)
        requires std::same_as<T, Boxed<V>>
    {
        std::vector<Ref<T>> items;
        for (const V& value : values)
            items.push_back(make<T>(value));
        show(items);
    }
    // Replaces the items. InfiniteContainer::exchangeItems() tells how the list scrolls.
    void refill(const std::vector<Ref<T>>& items) { List::exchangeItems(rowsFor(items)); }
    // Like refill(), but a list that had no rows, not even titles, opens with the row `first` in its middle. Titles
    // count as a row.
    void refill(const std::vector<Ref<T>>& items, int first)
    {
        const bool opens = List::count() == 0;
        refill(items);
        if (opens)
            List::centerAt(first);
    }
    // Returns null if nothing or the row of titles is selected.
    Ref<T> selected() const { return static_cast<T*>(List::selectedItem().get()); }

protected:
    void onItemClick() override
    {
        if (const auto item = selected())
            select(item);
    }

private:
    using List::exchangeItems;
    using List::setItems;

    InfiniteContainer::Items rowsFor(const std::vector<Ref<T>>& items) const
    {
        InfiniteContainer::Items rows(titled ? 1 : 0);
        rows.insert(rows.end(), items.begin(), items.end());
        return rows;
    }
};

}
