#pragma once

#include "game/player/VPlayerItem.h"

namespace game {

// A player for sale: his age, what he earns, the highest bid and the time left.
class VPlayerAuctionItem : public VPlayerItem {
public:
    VPlayerAuctionItem()
    {
        columnWidth = 140;
        columnNumber = 4;
    }

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    IconLabel* _salary = nullptr;
    IconLabel* _price = nullptr;
    IconLabel* _time = nullptr;
};

}
