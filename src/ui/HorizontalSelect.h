#pragma once

#include "ui/Button.h"
#include "ui/InfiniteContainer.h"

namespace ui {

// Shows one of several items, between two arrows that lead to the previous and the next item.
class HorizontalSelect : public Container {
public:
    using Items = InfiniteContainer::Items;

    explicit HorizontalSelect(const InfiniteContainer::RowFactory& itemFactory);

    // Add both buttons before setting items or a size.
    void addLeftButton(Ref<Button> button) { addArrow(_left = std::move(button), -1); }
    void addRightButton(Ref<Button> button) { addArrow(_right = std::move(button), 1); }
    Button* left() const { return _left.get(); }
    Button* right() const { return _right.get(); }

    Signal<> signalChange; // the user or the program changed the index
    Signal<> signalClick; // the user changed the index by an arrow

    // Replaces the items and the selected index, without any signal.
    void setItems(Items items, int selected = -1);
    const Items& items() const { return _items; }
    // The selected index, or -1 if nothing is selected.
    int selectedIndex() const { return _selectedIndex; }
    // An index without an item clears the selection.
    void setSelectedIndex(int index);
    Ref<Object> selectedItem() const { return has(_selectedIndex) ? _items[std::size_t(_selectedIndex)] : nullptr; }

    void setW(double w) override;
    void setH(double h) override;

private:
    bool has(int index) const { return index >= 0 && index < int(_items.size()); }
    void addArrow(const Ref<Button>& arrow, int by);
    void step(int by); // does nothing beyond the first and the last item
    void show();

    Ref<Container> _renderer; // the view that shows the selected item
    IInfiniteContainerItem* _item; // the same view, for setData()
    Ref<Button> _left;
    Ref<Button> _right;
    Items _items;
    int _selectedIndex = -1;
};

}
