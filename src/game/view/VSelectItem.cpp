#include "game/view/VSelectItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/Boxed.h"
#include "ui/Image.h"

namespace game {

constexpr double MARGIN = 4; // between the text and the arrows

void VSelectItem::construct()
{
    InfiniteContainerItem::construct();
    _background = &add<Image>(G::theme().texture("select_background"));
    _label = put(G::theme().createTextWhite()).get(); // on one line; a text that is too long shrinks
}

void VSelectItem::setData(Ref<Object> item) { _label->setText(*Boxed<std::string>::in(item)); }

void VSelectItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _background->setWidth(w);
    _label->setX(MARGIN);
    _label->setWidth(w - 2 * MARGIN);
}

void VSelectItem::setH(double h)
{
    InfiniteContainerItem::setH(h);
    _background->setHeight(h);
    _label->setY(half(h - _label->boxHeight()));
}

}
