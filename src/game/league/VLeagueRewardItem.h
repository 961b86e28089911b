#pragma once

#include "game/league/VLeagueRanking.h"
#include "game/view/VItem.h"

namespace game {

// What a place of a league earns.
class VLeagueRewardItem : public VItem {
public:
    struct Data {
        int rank = 1;
        int reward = 0; // in money
        bool max = false; // see League::isTop()
        bool max2 = false; // see League::isNearTop()
    };

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    VLeagueRanking* _rank = nullptr;
    IconLabel* _reward = nullptr;
};

}
