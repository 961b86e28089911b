#pragma once

#include "game/Forward.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace game {

// Something for premium currency.
struct ShopOffer : Object {
    std::string type; // of what is bought, as its icon
    int quantity = 0;
    int size = 0; // of its picture
    bool isLeast = false; // of two that share one
    int price = 0; // less than 0 when there is no more
    Action clickFn;
};

// Its tile.
class VShopItem : public RowOf<ShopOffer, InfiniteContainerItemButton> {
public:
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void show(const Ref<ShopOffer>& item) override;

private:
    void layOut();

    double _grown = 1;
    Image* _picture = nullptr;
    IconLabel* _quantity = nullptr;
    Text* _title = nullptr;
    Ref<Button> _price;
};

}
