#pragma once

#include "game/team/VTeamItem.h"
#include "game/view/VRanking.h"

namespace game {

// A row for a club in the overall ranking, with a medal for the first three.
class VRankingTeamItem : public RowOf<Team, VTeamItem> {
public:
    void setW(double w) override;
    void update() override { show(team); }

protected:
    void construct() override;
    void show(const Ref<Team>& shown) override;

private:
    VRanking* _rank = nullptr;
    Image* _medal = nullptr;
    Text* _guildName = nullptr;
};

}
