#pragma once

#include "game/player/VPlayerSelectItem.h"

namespace game {

// A player who may need treatment: his energy or injury, and how fast he recovers.
class VPlayerInfirmaryItem : public VPlayerSelectItem {
public:
    static bool isTreatable(const Player& player) { return player.injured() || player.currentEnergy() < 100; }

    VPlayerInfirmaryItem()
        : VPlayerSelectItem(isTreatable)
    {
        columnNumber = 3;
    }

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    IconLabel* _recovery = nullptr;
};

}
