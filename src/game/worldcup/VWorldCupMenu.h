#pragma once

#include "game/match/VMatchMenu.h"

namespace game {

// The menu of a national team.
class VWorldCupMenu : public VMatchMenu {
public:
    struct Data {
        IfGiven<std::vector<MenuItem>> items {};
        IfGiven<Action> helpFn {};
        IfGiven<Action> leaveFn {}; // null while the team is still playing, which hides the button
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Ref<Button> _leave;
};

}
