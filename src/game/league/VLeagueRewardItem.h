#pragma once

#include "game/league/VLeagueRanking.h"
#include "game/view/VItem.h"

namespace game {

struct LeagueReward {
    int rank = 1;
    int reward = 0; // money
    bool max = false; // the league is at the top, see League::isTop()
    bool max2 = false; // the league is near the top, see League::isNearTop()
};

// A row with a place of a league and its prize.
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
