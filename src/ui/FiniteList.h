#pragma once

#include "ui/Layout.h"
#include "ui/Scroller.h"

namespace ui {

// A list for a small number of views, one below the other, each as wide as the list.
class FiniteList : public Scroller {
public:
    explicit FiniteList(double gap = 10)
        : _gap(gap)
    {
    }

    const std::vector<Ref<DisplayObject>>& items() const { return content().children(); }
    // Inserts the item at an index, or at the end for -1. An item that is in the list already stays where it is.
    void addItem(Ref<DisplayObject> item, int index = -1);
    void removeItem(DisplayObject& item);
    void removeItems();

    void update() override;
    void setW(double w) override;

private:
    double _gap;
};

}
