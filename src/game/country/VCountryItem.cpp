/*
 * Shows a country's flag and name in a list row, with the name in another colour if the row is
 * selected.
 */
#include "game/country/VCountryItem.h"

#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"

namespace game {

void VCountryItem::construct()
{
    VItem::construct();
    _flag = &add<VFlag>();
    _flag->setPosition(padding, half(h() - _flag->h()));
    _name = put(G::theme().createTextWhite());
    _name->setHeight(h());
}

void VCountryItem::show(const Ref<Boxed<std::string>>& code)
{
    VItem::setData(code);
    _flag->setCountry(code->value);
    _name->setText(C::countryName(code->value));
    _name->setColor(list()->isSelected(code) ? Theme::chosenColor : WHITE);
}

void VCountryItem::setW(double w)
{
    VItem::setW(w);
    // With VFlag::NO_FLAGS the flag has no width, so the name starts after one padding instead of
    // two.
    const double left = _flag->w() > 0 ? _flag->x() + _flag->w() + padding : padding;
    _name->setX(left);
    _name->setWidth(w - left - padding);
}

}
