#pragma once

#include "game/view/VPage.h"

namespace game {

class VFlag;
class VGearsList;
class VMatchResult;
class VTeamComparison;

// The page of another club: compares the club with the manager's own, shows its gear and squad, and has buttons for
// what can be done about it.
class VTeam : public VPage {
public:
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<Ref<Team>> myTeam {};
        IfGiven<bool> challenge {}; // offer a challenge instead of a friendly match
        IfGiven<Fn<void(const Ref<Player>& player)>> selectPlayerFn {};
        // Buttons without a function are hidden, and so are those that don't suit the clubs, such as guildFn's for a
        // club without a guild.
        IfGiven<Action> scheduleFn {};
        IfGiven<Action> leagueFn {};
        IfGiven<Action> recordsFn {};
        IfGiven<Action> guildFn {};
        IfGiven<Action> inviteFn {};
        IfGiven<Action> stadiumFn {};
        IfGiven<Action> matchFn {};
        IfGiven<Action> challengeFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;
    void update() override;

protected:
    void layOut(Room inner) override;

private:
    Ref<Button> createButton(const std::string& text);
    bool canInvite() const;
    void showInvitation();
    void show();
    void showName(std::size_t side, const Team& team); // side 0 is the other club, 1 the manager's
    void layOutHead();
    void stack(); // lays out the parts of the scroller one below another

    Ref<Team> _team;
    Ref<Team> _myTeam;
    bool _challenge = false;
    Handle _onTeam;

    Ref<Scroller> _scroller;
    // The shirts, flags and names of both clubs, as on the page of a match.
    Ref<Container> _head;
    VMatchResult* _shirts = nullptr;
    std::array<VFlag*, 2> _flags {};
    std::array<Text*, 2> _names {};
    Ref<VTeamComparison> _comparison;
    Ref<VGearsList> _gears;
    Ref<Text> _squadTitle;
    Ref<ListOf<Player>> _squad;

    Ref<Button> _schedule;
    Ref<Button> _league;
    Ref<Button> _records;
    Ref<Button> _guild;
    Ref<Button> _invite;
    Ref<Button> _stadium;
    Ref<Button> _match;
    Ref<Button> _startChallenge;
};

}
