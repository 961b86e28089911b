#pragma once

#include "game/team/VTeamItem.h"
#include "game/view/VRanking.h"

namespace game {

// A club in the ranking of all, with a medal for the first three.
class VRankingTeamItem : public VTeamItem {
public:
    VRankingTeamItem()
    {
        columnWidth = 100;
        columnNumber = 4;
    }

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    VRanking* _rank = nullptr;
    Image* _medal = nullptr;
};

}
