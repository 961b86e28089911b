#pragma once

#include "game/market/ShopOffer.h"
#include "game/view/VPage.h"

namespace game {

// The shop, which sells builders, money, heals and scout points for premium currency.
class VShop : public VPage {
public:
    using Offers = std::vector<Ref<ShopOffer>>;
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<Offers> items {}; // absent for none, not for the former ones
        IfGiven<int> centerIndex {}; // index of the offer to scroll to; absent to stay
        // Each function opens the offers of its kind. Null hides the counter of that kind.
        IfGiven<Action> addBuildersFn {};
        IfGiven<Action> addHealsFn {};
        IfGiven<Action> addRecruiterPointsFn {};
    };

    void init() override;
    void setup(const Data& data);

    // Returns the tile of the offer that was tapped last, or the whole list while that tile isn't shown.
    Ref<DisplayObject> selectedItemRenderer() const;
    // Returns the icon of a counter: "builders", "heals" or "recruiterPoints". Throws for other types.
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
