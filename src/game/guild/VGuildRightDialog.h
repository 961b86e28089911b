#pragma once

#include "game/guild/GuildTeam.h"
#include "game/view/VDialog.h"
#include "ui/Action.h"
#include "ui/SelectOf.h"

namespace game {

// A dialog to give a member another title, or to exclude him.
class VGuildRightDialog : public VDialog {
public:
    struct Data {
        // The member and the titles must be given each time.
        IfGiven<Ref<GuildTeam>> guildTeam {};
        IfGiven<std::vector<int>> guildTitles {}; // titles to choose from: NEWCOMER and those above it, in order
        IfGiven<Fn<void(int title)>> saveFn {}; // called when the manager confirms his choice
        IfGiven<Action> kickFn {};
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Fn<void(int)> _saveFn;

    Ref<SelectOf<int>> _select;
    Ref<Button> _kick;
};

}
