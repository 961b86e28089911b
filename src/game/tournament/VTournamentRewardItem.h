#pragma once

#include "game/view/VItem.h"

namespace game {

// What the winners of a round get.
class VTournamentRewardItem : public VItem {
public:
    VTournamentRewardItem();

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    Text* _name = nullptr;
    IconLabel* _reward = nullptr;
};

}
