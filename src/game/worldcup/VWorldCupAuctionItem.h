#pragma once

#include "game/country/VFlag.h"
#include "game/view/VItem.h"

namespace game {

// A national team for which clubs bid.
class VWorldCupAuctionItem : public VItem {
public:
    VWorldCupAuctionItem()
    {
        columnWidth = 150;
        columnNumber = 3;
    }

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    VFlag* _flag = nullptr;
    Text* _name = nullptr;
    IconLabel* _quality = nullptr;
    IconLabel* _price = nullptr;
    IconLabel* _time = nullptr;
};

}
