#pragma once

#include "game/player/VPlayerSelectPage.h"
#include "ui/Action.h"

namespace game {

// The page on which the manager marks players and heals them.
class VInfirmary : public VPlayerSelectPage {
public:
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<Action> addHealsFn {}; // offers heals for sale
        IfGiven<PlayerFn> selectPlayerFn {}; // called for a tap on a row, except on its left end
        IfGiven<PlayersFn> healAllFn {}; // heals the marked players completely
    };

    VInfirmary();
    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;
    void show() override;
    void onMarked() override;

private:
    PlayersFn _healAllFn;

    Ref<IconLabel> _recovery; // average energy that the players regain in an hour
    Ref<VHeaderCurrency> _stock; // of heals
    Ref<Button> _heal;
};

}
