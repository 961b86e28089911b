/*
 * Fills a text row from its item and keeps the label as large as the row.
 */
#include "ui/InfiniteContainerItemText.h"

namespace ui {

InfiniteContainerItemText::InfiniteContainerItemText(
    Ref<Text> label, LabelProvider labelProvider, SelectedFormatter labelSelectedFormatter)
    : _label(std::move(label))
    , _labelProvider(std::move(labelProvider))
    , _labelSelectedFormatter(std::move(labelSelectedFormatter))
{
    addChild(_label);
}

void InfiniteContainerItemText::setData(Ref<Object> item)
{
    _label->setText(labelOf(item, _labelProvider));
    // Runs for unselected items too, so that a reused row loses the look of its last item. Without
    // a list, the item counts as unselected.
    if (_labelSelectedFormatter)
        _labelSelectedFormatter(*_label, list() && list()->isSelected(item));
}

void InfiniteContainerItemText::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _label->setWidth(w);
}

void InfiniteContainerItemText::setH(double h)
{
    InfiniteContainerItem::setH(h);
    _label->setHeight(h);
}

}
