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
        Given<int> centerIndex {}; // index of the offer that is shown in the middle
        // Each function opens the offers of its kind. Null hides the counter of that kind.
        Given<Action> addBuildersFn {};
        Given<Action> addHealsFn {};
        Given<Action> addRecruiterPointsFn {};
    };

    void init() override;
    void setup(const Data& data);

    // After a purchase, a picture flies from the offer's tile to the icon of the counter. `type` is the type of the
    // offer; there is no counter of money.
    Ref<DisplayObject> selectedItemRenderer() const;
    Ref<DisplayObject> counterOf(const std::string& type) const;

protected:
    void layOut(Room inner) override;

private:
    Ref<Team> _team;
    int _centerIndex = 0;

    Ref<ListOf<ShopOffer, InfiniteCarousel>> _carousel;
    std::map<std::string, Ref<VHeaderCurrency>> _counters; // by type of offer
};

}
