#include "game/country/VCountrySelect.h"

#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VCountryItem.h"
#include "runtime/Box.h"

#include <algorithm>

namespace game {

void VCountrySelect::init()
{
    VDialog::init();
    title->setVisible(false);
    close->setVisible(false);
    _list = G::theme().createInfiniteList<VCountryItem>();
    _list->signalClick.listen(life(), [this] {
        if (const auto item = _list->selectedItem(); item && _selectFn)
            _selectFn(std::string(unboxed(item).text()));
    });
    addChild(_list);
}

void VCountrySelect::setup(const Data& data)
{
    data.country.applyTo(_country);
    data.countries.applyTo(_countries);
    data.selectFn.applyTo(_selectFn);

    if (std::ranges::find(_countries, _country) == _countries.end())
        _countries.push_back(_country);
    std::ranges::sort(_countries, {}, [](const auto& code) { return std::pair(C::countryName(code), code); });
    InfiniteContainer::Items items;
    for (const auto& code : _countries)
        items.push_back(boxed(code));
    _list->setItems(std::move(items));
    showCountry();
}

void VCountrySelect::showCountry()
{
    const auto at = int(std::ranges::find(_countries, _country) - _countries.begin());
    _list->setSelectedIndex(at);
    _list->centerAt(at);
}

void VCountrySelect::cleanup()
{
    VDialog::cleanup();
    _centered = false;
}

void VCountrySelect::resize(double width, double height)
{
    VDialog::resize(width, height);
    _list->setX(innerL());
    _list->setY(innerT());
    _list->resize(innerW(), innerH());
    if (!std::exchange(_centered, true))
        showCountry();
}

}
