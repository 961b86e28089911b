#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"

namespace game {

// The card of an opponent, with the rewards of a win and buttons to see his club, challenge him or replace him.
class VChallengeDetails : public Container {
public:
    static constexpr double WIDTH = 400, HEIGHT = 190;

    struct Data {
        IfGiven<Ref<Team>> team {}; // the manager's own club, which needs matches left for a challenge
        IfGiven<Ref<Challenge>> challenge {};
        IfGiven<Fn<std::optional<Promise<>>(const Ref<Team>&)>> teamFn {}; // shows the opponent's club
        IfGiven<Fn<std::optional<Promise<>>(const Ref<Challenge>&)>> startFn {};
        IfGiven<Fn<std::optional<Promise<>>(const Ref<Challenge>&)>> replaceFn {}; // the button is hidden without it
    };
    void setup(const Data& data);

protected:
    void construct() override;

private:
    IconLabel* addFigure(const std::string& icon, double x, double y);
    void update();

    Ref<Team> _team;
    Ref<Challenge> _challenge;
    Ref<Team> _opponent;
    Fn<std::optional<Promise<>>(const Ref<Team>&)> _teamFn;
    Fn<std::optional<Promise<>>(const Ref<Challenge>&)> _startFn;
    Fn<std::optional<Promise<>>(const Ref<Challenge>&)> _replaceFn;
    Handle _onChallenge;
    Handle _onTeam;

    VTeamName* _name = nullptr;
    IconLabel* _ranking = nullptr;
    IconLabel* _quality = nullptr;
    IconLabel* _money = nullptr;
    IconLabel* _fans = nullptr;
    Ref<Button> _see;
    Ref<Button> _start;
    Ref<Button> _replace;
};

}
