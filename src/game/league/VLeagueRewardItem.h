#pragma once

#include "game/league/VLeagueRanking.h"
#include "game/view/VItem.h"

namespace game {

struct LeagueReward {
    int rank = 1;
    int reward = 0; // in money
    bool max = false; // see League::isTop()
    bool max2 = false; // see League::isNearTop()
};

// What a place of a league earns.
class VLeagueRewardItem : public RowOf<Boxed<LeagueReward>, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Item>& item) override;

private:
    VLeagueRanking* _rank = nullptr;
    IconLabel* _reward = nullptr;
};

}
