#pragma once

#include "game/market/ShopOffer.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace game {

// The tile of a ShopOffer.
class VShopItem : public RowOf<ShopOffer, InfiniteContainerItemButton> {
public:
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void show(const Ref<ShopOffer>& item) override;

private:
    void layOut();

    double _largestScale = 1; // of the picture
    Image* _picture = nullptr;
    IconLabel* _quantity = nullptr; // how much the manager gets
    Text* _title = nullptr;
    Ref<Button> _priceLabel;
};

}
