#pragma once

#include "game/guild/VGuildTeamItem.h"
#include "game/view/VPage.h"
#include "ui/Action.h"
#include "ui/Layout.h"

namespace game {

// The page of a guild: description, members and the manager's actions.
class VGuild : public VPage, public IGuildScreen {
public:
    struct Data {
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<Ref<Guild>> guild {};
        IfGiven<bool> hasClubhouse {}; // without one, the manager can't join
        IfGiven<Fn<void(const Ref<GuildTeam>&)>> selectFn {};
        IfGiven<Action> rankingFn {};
        IfGiven<Action> messageFn {}; // writes to members of the guild
        IfGiven<Action> joinFn {};
        IfGiven<Action> editFn {};
        IfGiven<Action> leaveFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override;
    void cleanup() override;

    Ref<Guild> shownGuild() const override { return _guild; }

protected:
    void layOut(Room inner) override;

private:
    void fitCard();

    Ref<Team> _team;
    Ref<Guild> _guild;
    bool _hasClubhouse = true;
    Handle _onGuild;

    Image* _shield = nullptr;
    Image* _card = nullptr; // background of the description
    Container* _profile = nullptr;
    std::optional<LayoutVertical> _profileLayout;
    Ref<Text> _name;
    Ref<Text> _privacy;
    Ref<Text> _teams;
    Ref<IconLabel> _fans;
    Ref<Text> _warWins;
    Ref<Text> _warPoints;
    Scroller* _scroller = nullptr;
    Ref<Text> _description;
    Ref<ListOf<GuildTeam>> _list;
    Ref<Button> _ranking;
    Ref<Button> _message;
    Ref<Text> _note; // why the manager can't join
    Ref<Button> _join;
    Ref<Button> _edit;
    Ref<Button> _leave;
};

}
