#pragma once

#include "game/guild/VGuildTeamItem.h"
#include "game/view/VPage.h"
#include "ui/Action.h"
#include "ui/Layout.h"

namespace game {

// One guild: who it is, its members, and what the manager may do there.
class VGuild : public VPage, public IGuildScreen {
public:
    struct Data {
        Given<Ref<Team>> team {}; // the manager's
        Given<Ref<Guild>> guild {};
        Given<bool> hasClubhouse {};
        Given<Fn<void(const Ref<GuildTeam>&)>> selectFn {};
        Given<Action> rankingFn {};
        Given<Action> messageFn {};
        Given<Action> joinFn {};
        Given<Action> editFn {};
        Given<Action> leaveFn {};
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
    Image* _card = nullptr; // behind all that the guild tells of itself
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
    Ref<Text> _note; // why he can't join
    Ref<Button> _join;
    Ref<Button> _edit;
    Ref<Button> _leave;
};

}
