/*
 * Shows the name of a team at the start of a row, or the title of that column if there is no team.
 * setTeam() also listens to the team, and each change calls the update() of the subclass. The
 * static functions make the texts for the columns that subclasses add.
 */
#include "game/team/VTeamItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/guild/Guild.h"
#include "game/team/Team.h"
#include "ui/IconLabel.h"

namespace game {

void VTeamItem::construct()
{
    VItem::construct();
    _name = &add<VTeamName>();
    _name->setPosition(padding, half(h() - _name->h()));
}

void VTeamItem::setTeam(Ref<Team> shown)
{
    team = std::move(shown);
    VItem::setData(team);
    _onTeam = team ? team->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    setTitle(_name->label(), !team);
    _name->setTeam(team);
    if (team)
        return;
    // Must follow the setTeam() of the name, which sets an empty text and white for a null.
    _name->label().setText(G::lang().t("league.cols.team"));
    _name->label().setColor(TITLE_COLOR);
}

std::string VTeamItem::levelText(const Team& team) { return G::lang().number(team.level); }
std::string VTeamItem::fansText(const Team& team) { return G::lang().number(team.spectators()); }
std::string VTeamItem::rankingText(const Team& team) { return G::lang().number(team.ranking); }

std::string VTeamItem::qualityText(const Team& team)
{
    const double quality = team.averageQuality();
    // An average that isn't set has no number to show.
    return isSet(quality) ? LangUtils::rounded(G::lang(), quality) : "?";
}

void VTeamItem::setW(double w)
{
    VItem::setW(w);
    // The name ends one spacing before the first column.
    _name->setW(columnX(0) - spacing - _name->x());
}

}
