#pragma once

#include "game/tournament/TournamentRound.h"
#include "game/view/VItem.h"

namespace game {

// A row with the reward for winning a round.
class VTournamentRewardItem : public RowOf<Boxed<TournamentRound>, VItem> {
public:
    VTournamentRewardItem();

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Item>& item) override;

private:
    Text* _name = nullptr;
    IconLabel* _reward = nullptr;
};

}
