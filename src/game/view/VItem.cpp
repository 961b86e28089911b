#include "game/view/VItem.h"

#include "game/G.h"
#include "game/Theme.h"

namespace game {

void VItem::construct()
{
    InfiniteContainerItem::construct();
    _background = &add<Image>(G::theme().texture("item_background_black_dark"));
    VItem::setH(Theme::listItemHeight);
}

void VItem::setData(Ref<Object> item)
{
    _background->setVisible(bool(item));
    _background->setTexture(G::theme().texture(odd() ? "item_background_black_dark" : "item_background_black_light"));
}

void VItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _background->setWidth(w);
}

void VItem::setH(double h)
{
    InfiniteContainerItem::setH(h);
    _background->setHeight(h);
}

double VItem::columnX(unsigned n) const
{
    return w() - padding - columnWidth - (columnWidth + spacing) * (double(columnNumber) - n - 1);
}

bool VItem::odd() const { return list() && list()->indexOfRow(*this) % 2 == 1; }

void VItem::toggleIcon(IconLabel& label, bool visible)
{
    label.icon()->setScaleX(visible ? 1 : 0);
    label.setW(label.w());
}

}
