#pragma once

#include "game/match/VMatchMenu.h"

namespace game {

// What there is to do with a national team.
class VWorldCupMenu : public VMatchMenu {
public:
    struct Data {
        Given<std::vector<MenuItem>> items {};
        Given<Action> helpFn {};
        Given<Action> leaveFn {}; // null while the team still plays
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Ref<Button> _leave;
};

}
