#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// A screen with a list of guild members. Rows use it to find the guild.
class IGuildScreen {
public:
    virtual ~IGuildScreen() = default;
    virtual Ref<Guild> shownGuild() const = 0;
};

// A row for a guild member: fans or another figure, heals sent and received, and title. Only members of the guild see
// the heals.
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

    Ref<GuildTeam> _member; // null in the row with the titles
    Column<Team> _figureColumn = fans(120);
    IconLabel* _figure = nullptr; // value of _figureColumn

private:
    Text* _heals = nullptr;
    Text* _title = nullptr;
};

}
