#pragma once

#include "game/market/ShopOffer.h"
#include "game/view/VPage.h"

namespace game {

// What premium currency buys for the club.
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

    // What was bought flies from its tile to its counter.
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
