#pragma once

#include "ui/Layout.h"
#include "ui/Scroller.h"

namespace ui {

// A few views one below the other, as wide as the list.
class FiniteList : public Scroller {
public:
    explicit FiniteList(double gap = 10)
        : _gap(gap)
    {
    }

    const std::vector<Ref<DisplayObject>>& items() const { return content().children(); }
    // At the end, or at an index. One that is there already stays where it is.
    void addItem(Ref<DisplayObject> item, int index = -1);
    void removeItem(DisplayObject& item);
    void removeItems();

    void update() override;
    void setW(double w) override;

private:
    double _gap;
};

}
