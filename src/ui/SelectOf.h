#pragma once

#include "ui/Boxed.h"
#include "ui/HorizontalSelect.h"

namespace ui {

// A view in a SelectOf that shows one value of type T.
template <class T, class Base = InfiniteContainerItem> class ChoiceOf : public Base {
public:
    using Base::Base;
    using Choice = T;

    void setData(Ref<Object> item) final { show(*Boxed<T>::in(item)); }

protected:
    virtual void show(const T& value) = 0;
};

// A select with arrows for values of type T.
template <class T> class SelectOf : public HorizontalSelect {
public:
    using HorizontalSelect::HorizontalSelect;

    // Replaces the values and the selected index. An arrow that stays enabled loses no tap.
    void show(const std::vector<T>& values, int selected = -1)
    {
        Items items;
        for (const T& value : values)
            items.push_back(make<Boxed<T>>(value));
        setItems(std::move(items), selected);
    }
    // Returns null if nothing is selected.
    const T* selected() const { return Boxed<T>::in(selectedItem()); }

private:
    using HorizontalSelect::setItems;
};

}
