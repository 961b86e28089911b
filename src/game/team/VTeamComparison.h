#pragma once

#include "game/Forward.h"
#include "ui/IfGiven.h"
#include "ui/ListOf.h"

namespace game {

struct TeamFigure;

// Compares the figures of two clubs, row by row. Empty until both are given. The view sets its own height.
class VTeamComparison : public Container {
public:
    struct Data {
        IfGiven<Ref<Team>> team1 {}; // on the left
        IfGiven<Ref<Team>> team2 {};
    };
    void setup(const Data& data);
    void cleanup() override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    void update();

    std::array<Ref<Team>, 2> _teams;
    std::array<Handle, 2> _onTeams;
    Ref<ListOf<TeamFigure>> _list;
};

}
