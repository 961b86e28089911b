#pragma once

#include "game/league/VLeagueRanking.h"
#include "game/view/VItem.h"

namespace game {

struct LeagueReward {
    int rank = 1;
    int reward = 0; // money
    // Limits for the whole league, whatever the rank.
    bool max = false; // no club rises by more than one level; `max2` must be true then, too
    bool max2 = false; // no club rises by more than two levels
    bool isBest = false; // no club rises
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
