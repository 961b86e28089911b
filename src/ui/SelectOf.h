#pragma once

#include "ui/Boxed.h"
#include "ui/HorizontalSelect.h"

namespace ui {

// Shows one kind of value between the arrows of a select.
template <class T, class Base = InfiniteContainerItem> class ChoiceOf : public Base {
public:
    using Base::Base;
    using Choice = T;

    void setData(Ref<Object> item) final { show(*Boxed<T>::in(item)); }

protected:
    virtual void show(const T& value) = 0;
};

// A select of one kind of value, which go in by show().
template <class T> class SelectOf : public HorizontalSelect {
public:
    using HorizontalSelect::HorizontalSelect;

    // Clears the selection.
    void show(const std::vector<T>& values)
    {
        Items items;
        for (const T& value : values)
            items.push_back(make<Boxed<T>>(value));
        setItems(std::move(items));
    }
    // Null for none.
    const T* selected() const { return Boxed<T>::in(selectedItem()); }

private:
    using HorizontalSelect::setItems;
};

}
