/*
 * Fills a page with a carousel of offers and a counter for each of three types. init() creates
 * them and must run before setup(), which looks the counters up by type. Values that setup() isn't
 * given stay as they were, except for the offers, which are replaced each time.
 */
#include "game/market/VShop.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VShopItem.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"

namespace game {

constexpr double TILE_GAP = 2;
constexpr int COUNTER_GAP = 40; // leaves room for the badges of the counters

void VShop::init()
{
    settings.layoutGap = COUNTER_GAP;
    VPage::init();
    _carousel = add<ListOf<ShopOffer, InfiniteCarousel>>(
        InfiniteContainer::rowsOf<VShopItem>(), Theme::buttonLargeW, TILE_GAP);
    for (const auto* type : { "builders", "heals", "recruiterPoints" }) {
        const auto counter = make<VHeaderCurrency>(type);
        addButton(counter);
        _counters.emplace(type, counter);
    }
}

void VShop::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.centerIndex.applyTo(_centerIndex);
    data.addBuildersFn.applyTo(_counters.at("builders")->click);
    data.addHealsFn.applyTo(_counters.at("heals")->click);
    data.addRecruiterPointsFn.applyTo(_counters.at("recruiterPoints")->click);
    // The new offers must be in the carousel before one of them can be centred by its index.
    _carousel->refill(data.items.value());
    if (data.centerIndex.isGiven())
        _carousel->centerAt(_centerIndex);
    for (const auto& [type, counter] : _counters) {
        counter->setVisible(bool(counter->click));
        counter->watch(_team);
    }
}

Ref<DisplayObject> VShop::selectedItemRenderer() const
{
    if (auto* const tile = _carousel->getItemRenderer(_carousel->selectedIndex()))
        return tile;
    return _carousel;
}

void VShop::layOut(Room inner)
{
    // Only a new width centres the offer again, so a change of height alone leaves the carousel
    // where it was scrolled to.
    const bool resized = _carousel->w() != inner.width;
    fill(*_carousel, inner);
    if (resized)
        _carousel->centerAt(_centerIndex);
}

Ref<DisplayObject> VShop::counterOf(const std::string& type) const { return _counters.at(type)->icon(); }

}
