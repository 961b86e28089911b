#pragma once

#include "game/team/VTeamName.h"
#include "game/view/VItem.h"

namespace game {

// The base of rows that show a team. Subclasses say first how their columns are, then show more of it.
class VTeamItem : public VItem {
public:
    void setW(double w) override;
    // The team has changed.
    virtual void update() = 0;

    // Null for the titles of the columns.
    Ref<Team> team;

protected:
    void construct() override;
    void setTeam(Ref<Team> shown);

    VTeamName* _name = nullptr;
    // Hidden unless a subclass gives them a column.
    Text* _guildName = nullptr;
    IconLabel* _level = nullptr;
    IconLabel* _quality = nullptr;
    IconLabel* _fans = nullptr;
    IconLabel* _ranking = nullptr;

private:
    void showTitles();
    void showTeam();

    Handle _onTeam;
};

}
