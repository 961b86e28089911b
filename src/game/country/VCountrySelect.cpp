/*
 * Lets the user pick a country from a list sorted by name. setup() completes and sorts the codes
 * and shows them, and a click hands the code of the row to _selectFn. The selected country is
 * centred in setup() and again at the first layout.
 */
#include "game/country/VCountrySelect.h"

#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VCountryItem.h"
#include "ui/Button.h"

#include <algorithm>

namespace game {

// Returns a name without accents, for sorting.
static std::string sortingName(const std::string& name)
{
    // Plain letters for U+00C0 to U+00FF, which UTF-8 writes as 0xC3 and a byte from 0x80 on.
    constexpr std::string_view PLAIN = "AAAAAAACEEEEIIIIDNOOOOOxOUUUUYTsaaaaaaaceeeeiiiidnooooo/ouuuuyty";
    std::string plain;
    for (std::size_t at = 0; at < name.size(); ++at) {
        // Two bytes become one letter: "é" is 0xC3 0xA9, and 0xA9 is 169, which leaves 41 modulo
        // 64, the index of an "e". A negative char gives the same remainder, since 64 divides the
        // range of size_t.
        const bool isAccented = name[at] == '\xC3' && at + 1 < name.size();
        plain += isAccented ? PLAIN[std::size_t(name[++at]) % PLAIN.size()] : name[at];
    }
    return plain;
}

void VCountrySelect::init()
{
    VDialog::init();
    title->setVisible(false);
    close->setVisible(false);
    _list = put(G::theme().createListOf<VCountryItem>());
    _list->select = [this](const Ref<Boxed<std::string>>& code) { _selectFn(code->value); };
}

void VCountrySelect::setup(const Data& data)
{
    data.country.applyTo(_country);
    data.countries.applyTo(_countries);
    data.selectFn.applyTo(_selectFn);

    // This way showCountry() always finds the country in the list.
    if (std::ranges::find(_countries, _country) == _countries.end())
        _countries.push_back(_country);
    std::ranges::sort(
        _countries, {}, [](const auto& code) { return std::pair(sortingName(C::countryName(code)), code); });
    _list->show(_countries);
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

void VCountrySelect::layOut(Room inner)
{
    fill(*_list, inner);
    // Later layouts must not undo the user's scrolling.
    if (!std::exchange(_centered, true))
        showCountry();
}

}
