#pragma once

#include "game/Forward.h"
#include "ui/Action.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"

namespace game {

// One side of a match beside the field, with the shirt and the name. The manager's own side also has a button to its
// line-up.
class VMatchTeam : public Container {
public:
    struct Data {
        IfGiven<bool> dom {}; // true for the home side; absent stands for false
        IfGiven<Ref<Team>> team {};
        IfGiven<Fn<void(Ref<Team>)>> clickFn {};
        IfGiven<Action> strategyFn {}; // opens the line-up; the button is hidden without it
    };
    void setup(const Data& data);
    void setW(double w) override;

protected:
    void construct() override;

private:
    Ref<Team> _team;
    Fn<void(Ref<Team>)> _clickFn;
    Ref<TouchListener> _touch;
    Image* _shirt = nullptr;
    VTeamName* _name = nullptr;
    Ref<Button> _lineUp;
};

}
