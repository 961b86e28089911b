#pragma once

#include "game/league/VLeaguePrizes.h"
#include "game/view/VPage.h"

namespace game {

// A page with the prizes of a league.
class VLeagueRewards : public VPage {
public:
    // An absent value isn't kept from the last setup(): without a league, no prizes are shown.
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
