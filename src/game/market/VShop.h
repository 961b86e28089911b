#pragma once

#include "game/market/ShopOffer.h"
#include "game/view/VPage.h"

namespace game {

// The shop, which sells builders, money, heals and scout points for premium currency.
class VShop : public VPage {
public:
    using Offers = std::vector<Ref<ShopOffer>>;
    struct Data {
        Given<Ref<Team>> team {};
        Given<Offers> items {};
        Given<int> centerIndex {};
        // Null hides the counter.
        Given<Action> addBuildersFn {};
        Given<Action> addHealsFn {};
        Given<Action> addRecruiterPointsFn {};
    };

    void init() override;
    void setup(const Data& data);

    // Start and end of the flight of what was bought: its tile, and the icon of its counter.
    Ref<DisplayObject> selectedItemRenderer() const;
    Ref<DisplayObject> counterOf(const std::string& type) const;

protected:
    void layOut(Room inner) override;

private:
    Ref<Team> _team;
    int _centerIndex = 0;

    Ref<ListOf<ShopOffer, InfiniteCarousel>> _carousel;
    std::map<std::string, Ref<VHeaderCurrency>> _counters; // by type
};

}
