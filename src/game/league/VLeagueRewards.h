#pragma once

#include "game/league/VLeaguePrizes.h"
#include "game/view/VPage.h"

namespace game {

// What a league brings, on a page of its own.
class VLeagueRewards : public VPage {
public:
    struct Data {
        Given<Ref<League>> league {};
        Given<std::vector<int>> rewards {}; // by place
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    VLeaguePrizes* _prizes = nullptr;
};

}
