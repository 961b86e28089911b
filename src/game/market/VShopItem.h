#pragma once

#include "game/Forward.h"
#include "ui/Button.h"
#include "ui/InfiniteContainer.h"

namespace game {

// Something for premium currency, as a tile.
class VShopItem : public Button, public IInfiniteContainerItem {
public:
    struct Offer : Object {
        std::string type; // of what is bought, as its icon
        int quantity = 0;
        int size = 0; // of its picture
        int price = 0; // less than 0 when there is no more
        Action clickFn;
    };

    void setList(InfiniteContainer&) override { }
    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;

private:
    void layOut();

    Image* _picture = nullptr;
    IconLabel* _quantity = nullptr;
    Text* _title = nullptr;
    Ref<Button> _price;
};

}
