#pragma once

#include "game/player/VPlayerSelectPage.h"
#include "ui/Action.h"

namespace game {

// The page on which the manager marks players and heals them.
class VInfirmary : public VPlayerSelectPage {
public:
    struct Data {
        Given<Ref<Team>> team {};
        Given<Action> addHealsFn {};
        Given<PlayerFn> selectPlayerFn {};
        Given<PlayersFn> healAllFn {};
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

    Ref<IconLabel> _recovery;
    Ref<VHeaderCurrency> _stock;
    Ref<Button> _heal;
};

}
