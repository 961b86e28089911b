#pragma once

#include "game/league/VLeagueRanking.h"
#include "game/view/VItem.h"

namespace game {

struct LeagueReward {
    int rank = 1;
    int reward = 0; // money
    bool max = false; // clubs can rise by one level at most
    bool max2 = false; // clubs can rise by two levels at most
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
