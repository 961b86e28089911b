#pragma once

#include "game/league/VLeaguePrizes.h"
#include "game/view/VPage.h"

namespace game {

// A page with the prizes of a league.
class VLeagueRewards : public VPage {
public:
    struct Data {
        IfGiven<Ref<League>> league {};
        IfGiven<std::vector<int>> rewards {}; // money by place, best place first
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    VLeaguePrizes* _prizes = nullptr;
};

}
