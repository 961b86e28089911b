#pragma once

#include "ui/Button.h"
#include "ui/InfiniteContainer.h"

namespace ui {

// One item at a time, between an arrow to the one before and an arrow to the next.
class HorizontalSelect : public Container {
public:
    using Items = InfiniteContainer::Items;

    explicit HorizontalSelect(const InfiniteContainer::RowFactory& itemFactory);

    // Both belong to it before it gets items or a size.
    void addLeftButton(Ref<Button> button) { addArrow(_left = std::move(button), -1); }
    void addRightButton(Ref<Button> button) { addArrow(_right = std::move(button), 1); }
    Button* left() const { return _left.get(); }
    Button* right() const { return _right.get(); }

    Signal<> signalChange; // of the index, by whatever
    Signal<> signalClick; // an arrow has changed it

    // Clears the selection, and tells nobody.
    void setItems(Items items);
    const Items& items() const { return _items; }
    // -1 is none.
    int selectedIndex() const { return _selectedIndex; }
    void setSelectedIndex(int index);
    Ref<Object> selectedItem() const { return has(_selectedIndex) ? _items[std::size_t(_selectedIndex)] : nullptr; }

    void setW(double w) override;
    void setH(double h) override;

private:
    bool has(int index) const { return index >= 0 && index < int(_items.size()); }
    void addArrow(const Ref<Button>& arrow, int step);
    void step(int by);
    void show();

    Ref<Container> _renderer;
    IInfiniteContainerItem* _item;
    Ref<Button> _left;
    Ref<Button> _right;
    Items _items;
    int _selectedIndex = -1;
};

}
