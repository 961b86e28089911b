#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// What a list of members is about, for its rows.
class IGuildScreen {
public:
    virtual ~IGuildScreen() = default;
    virtual Ref<Guild> shownGuild() const = 0;
};

// The row of a member: his fans, the heals that he has given and got, and his title. Only guild mates see the heals.
class VGuildTeamItem : public VTeamItem {
public:
    using Item = GuildTeam;

    VGuildTeamItem()
    {
        columnWidth = 120;
        columnNumber = 3;
    }

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void update() override;

protected:
    void construct() override;

    Ref<GuildTeam> _member;

private:
    Text* _heals = nullptr;
    Text* _title = nullptr;
};

}
