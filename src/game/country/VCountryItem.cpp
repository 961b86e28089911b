#include "game/country/VCountryItem.h"

#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "runtime/Box.h"

namespace game {

constexpr Color WHITE = 0xffffff;

void VCountryItem::construct()
{
    VItem::construct();
    _flag = &add<VFlag>();
    _flag->setX(padding);
    _flag->setY(half(h() - _flag->h()));
    _name = G::theme().createTextWhite();
    _name->setHeight(h());
    addChild(_name);
}

void VCountryItem::setData(Ref<Object> item)
{
    VItem::setData(item);
    const std::string code(unboxed(item).text());
    _flag->setCountry(code);
    _name->setText(C::countryName(code));
    _name->setColor(list()->isSelected(item) ? Theme::chosenColor : WHITE);
}

void VCountryItem::setW(double w)
{
    VItem::setW(w);
    const double left = _flag->w() > 0 ? _flag->x() + _flag->w() + padding : padding;
    _name->setX(left);
    _name->setWidth(w - left - padding);
}

}
