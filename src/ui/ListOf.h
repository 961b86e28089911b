#pragma once

#include "ui/Boxed.h"
#include "ui/InfiniteContainer.h"

namespace ui {

// A row that shows one kind of item. Null stands for the titles of the columns.
template <class T, class Base = InfiniteContainerItem> class RowOf : public Base {
public:
    using Base::Base;
    using Item = T;

    void setData(Ref<Object> item) final { show(Ref<T>::of(std::move(item))); }

protected:
    virtual void show(const Ref<T>& item) = 0;
};

// A list of one kind of item, which go in by show().
template <class T, class List = InfiniteList> class ListOf : public List {
public:
    using List::List;

    // Begins with the titles of the columns.
    bool titled = false;
    // Each tap on an item; never on the titles.
    Fn<void(const Ref<T>& item)> select;

    // From the start on.
    void show(const std::vector<Ref<T>>& items) { List::setItems(rowsFor(items)); }
    // Plain values go into boxes.
    template <class V>
    void show(const std::vector<V>& values)
        requires std::same_as<T, Boxed<V>>
    {
        std::vector<Ref<T>> items;
        for (const V& value : values)
            items.push_back(make<T>(value));
        show(items);
    }
    // After a change: stays where the reader is.
    void refill(const std::vector<Ref<T>>& items) { List::exchangeItems(rowsFor(items)); }
    // The same for a list that opens with this item in its middle.
    void refill(const std::vector<Ref<T>>& items, int first)
    {
        const bool opens = List::count() == 0;
        refill(items);
        if (opens)
            List::centerAt(first);
    }
    // Null for the titles, too.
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
