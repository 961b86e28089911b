#pragma once

#include "game/team/VTeamName.h"
#include "game/view/VItem.h"

namespace game {

// Base of rows that show a team. Subclasses add columns.
class VTeamItem : public VItem {
public:
    void setW(double w) override;
    // Called when the data of the team has changed, but not by setTeam().
    virtual void update() = 0;

    // Null in a row without a single team, such as that with the titles of the columns.
    Ref<Team> team;

    static std::string levelText(const Team& team);
    static std::string qualityText(const Team& team);
    static std::string fansText(const Team& team);
    static std::string rankingText(const Team& team);
    static constexpr Column<Team> level(double w) { return { "lib.general.level", w, levelText, "icon_championship" }; }
    static constexpr Column<Team> quality(double w)
    {
        return { "player.carac.quality", w, qualityText, "icon_quality" };
    }
    static constexpr Column<Team> fans(double w) { return { "team.carac.fans", w, fansText, "icon_fans" }; }
    static constexpr Column<Team> ranking(double w)
    {
        return { "lib.general.ranking", w, rankingText, "icon_ranking" };
    }

protected:
    void construct() override;
    void setTeam(Ref<Team> shown);

    VTeamName* _name = nullptr; // shows the column's title when there is no team

private:
    Handle _onTeam;
};

}
