#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// What a list of members is about, for its rows.
class IGuildScreen {
public:
    virtual ~IGuildScreen() = default;
    virtual Ref<Guild> shownGuild() const = 0;
};

// The row of a member: his fans or what else he is worth, the heals that he has given and got, and his title. Only
// guild mates see the heals.
class VGuildTeamItem : public RowOf<GuildTeam, VTeamItem> {
public:
    VGuildTeamItem()
    {
        columnWidth = 120;
        columnNumber = 3;
    }

    void setW(double w) override;
    void update() override { show(_member); }

protected:
    void construct() override;
    void show(const Ref<GuildTeam>& member) override;

    Ref<GuildTeam> _member;
    Column<Team> _worth = fans(120);
    IconLabel* _value = nullptr; // of that

private:
    Text* _heals = nullptr;
    Text* _title = nullptr;
};

}
