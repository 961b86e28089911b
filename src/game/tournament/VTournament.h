/*
 * Declares the page that switches between joining, waiting and playing. The club and the
 * tournament are kept between calls of setup(), so a call may bring just what has changed.
 */
#pragma once

#include "game/tournament/VTournamentRewardItem.h"
#include "game/tournament/VTournamentRounds.h"
#include "game/view/VPage.h"
#include "ui/Timer.h"

namespace game {

// The page of a club's tournament: its rounds, or the ways to join one.
class VTournament : public VPage {
public:
    struct Data {
        IfGiven<Ref<Team>> team {};
        // Passing null clears the stored tournament, while leaving the member out keeps it.
        IfGiven<Ref<Tournament>> tournament {}; // null if the club isn't in a tournament
        IfGiven<Fn<void(const Ref<Match>&)>> selectFn {};
        IfGiven<Action> joinFn {};
        IfGiven<Action> joinCustomFn {};
        IfGiven<Action> joinEventFn {};
        IfGiven<Action> infoEventFn {};
        IfGiven<Action> leaveFn {};
    };

    void init() override;
    void setup(const Data& data);
    // Empty data replaces nothing, so this shows the stored club and tournament in their present
    // state.
    void update() override { setup({}); }
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    void initIntroduction();
    void initEvent();
    void showEvent();
    std::string waitingText() const;

    Ref<Team> _team;
    Ref<Tournament> _tournament;
    // Keeps the listener on the stored tournament; cleanup() empties it.
    Handle _onTournament;

    Ref<Image> _panel;
    Ref<Text> _description;
    Ref<ListOf<VTournamentRewardItem::Item>> _rewards;
    Ref<Image> _picture;
    Ref<VTournamentRounds> _rounds;
    Ref<Text> _waiting;
    Ref<Button> _join;
    Ref<Button> _custom;
    Ref<Button> _leave;

    Ref<Button> _event;
    Ref<Container> _glow;
    Ref<Button> _help;
    Ref<Text> _countdown; // until the event starts
    // Writes the time left into _countdown.
    Ref<Timer> _timer;
};

}
