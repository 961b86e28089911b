/*
 * Stacks a few views in a scroller. Each change of the items ends in update(), which lays out the
 * content first and then lets the scroller work with the new positions.
 */
#include "ui/FiniteList.h"

namespace ui {

void FiniteList::addItem(Ref<DisplayObject> item, int index)
{
    if (content().indexOf(*item) >= 0)
        return;
    Container::setWidth(*item, w());
    content().insertChild(item, index < 0 ? int(items().size()) : index);
    update();
}

void FiniteList::removeItem(DisplayObject& item)
{
    if (content().indexOf(item) < 0)
        return;
    content().removeChild(item);
    update();
}

void FiniteList::removeItems()
{
    content().removeChildren();
    update();
}

void FiniteList::update()
{
    // The layout skips hidden items, so all are shown while it runs.
    if (visibleFilter()) {
        for (const auto& item : items())
            item->setVisible(true);
    }
    LayoutVertical(content(), _gap).update(true);
    Scroller::update();
}

void FiniteList::setW(double w)
{
    // The items get their width before the base class gets its own, so that it never handles items
    // that still have the old width.
    for (const auto& item : items())
        Container::setWidth(*item, w);
    Scroller::setW(w);
}

}
