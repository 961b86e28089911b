/*
 * Lets one view show the selected item and keeps two optional arrows in step with the selection.
 * An arrow's click goes through step() to setSelectedIndex(), which refreshes view and arrows in
 * show() before it signals the change; the click signal follows last.
 */
#include "ui/HorizontalSelect.h"

namespace ui {

HorizontalSelect::HorizontalSelect(const InfiniteContainer::RowFactory& itemFactory)
    : _renderer(itemFactory())
    , _item(dynamic_cast<IInfiniteContainerItem*>(_renderer.get()))
{
    if (!_item)
        throw std::invalid_argument("What a select shows has to take its items.");
    addChild(_renderer);
}

void HorizontalSelect::addArrow(const Ref<Button>& arrow, int by)
{
    // The select owns the arrow as its child, so a strong reference in the arrow's handler would
    // form a cycle and keep both alive.
    arrow->click = [self = WeakRef(this), by] {
        if (const auto select = self.lock())
            select->step(by);
    };
    addChild(arrow);
}

void HorizontalSelect::step(int by)
{
    // Without this check, a step beyond either end would clear the selection, since
    // setSelectedIndex() turns an invalid index into -1.
    if (!has(_selectedIndex + by))
        return;
    setSelectedIndex(_selectedIndex + by);
    signalClick.dispatch();
}

void HorizontalSelect::setItems(Items items, int selected)
{
    _items = std::move(items);
    _selectedIndex = has(selected) ? selected : -1;
    show();
}

void HorizontalSelect::setSelectedIndex(int index)
{
    const int selected = has(index) ? index : -1;
    if (selected == _selectedIndex)
        return;
    _selectedIndex = selected;
    show();
    signalChange.dispatch();
}

void HorizontalSelect::show()
{
    const bool any = has(_selectedIndex);
    _renderer->setVisible(any);
    if (any)
        _item->setData(selectedItem());
    // With nothing selected, the index is -1: the left arrow is disabled, and the right one is
    // enabled if there is a first item to step to.
    if (_left)
        _left->setEnabled(_selectedIndex > 0);
    if (_right)
        _right->setEnabled(has(_selectedIndex + 1));
}

void HorizontalSelect::setW(double w)
{
    Container::setW(w);
    // A missing arrow takes no room. With a width of 300 and two arrows of 40, the right arrow
    // stands at 260 and the view gets 220 from 40 on.
    const double left = _left ? getWidth(*_left) : 0, right = _right ? getWidth(*_right) : 0;
    if (_right)
        _right->setX(w - right);
    _renderer->setX(left);
    _renderer->setW(std::max(0.0, w - left - right));
}

void HorizontalSelect::setH(double h)
{
    Container::setH(h);
    for (auto* part : each<Container>(_left, _right, _renderer))
        if (part)
            part->setH(h);
}

}
