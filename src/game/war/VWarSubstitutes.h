#pragma once

#include "game/guild/Guild.h"
#include "game/guild/VGuildTeamItem.h"
#include "game/view/VDialog.h"

namespace game {

// A dialog to choose a member who replaces a fighting club.
class VWarSubstitutes : public VDialog, public IGuildScreen {
public:
    struct Data {
        IfGiven<Ref<Guild>> guild {};
        IfGiven<std::vector<Ref<GuildTeam>>> teams {}; // the members to choose from; if absent, none are shown
        IfGiven<Fn<void(const Ref<GuildTeam>&)>> selectFn {};
    };

    void init() override;
    void setup(const Data& data);

    Ref<Guild> shownGuild() const override { return _guild; }

protected:
    void layOut(Room inner) override;

private:
    Ref<Guild> _guild;
    Ref<ListOf<GuildTeam>> _list;
    Ref<Text> _none;
};

}
