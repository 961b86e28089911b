#include "game/team/VTeamItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/guild/Guild.h"
#include "game/team/Team.h"
#include "ui/IconLabel.h"

namespace game {

void VTeamItem::construct()
{
    VItem::construct();
    _name = &add<VTeamName>();
    _name->setX(padding);
    _name->setY(half(h() - _name->h()));
    _guildName = addText(HorizontalAlign::Left);
    _level = addIconLabel("icon_championship");
    _quality = addIconLabel("icon_quality");
    _fans = addIconLabel("icon_fans");
    _ranking = addIconLabel("icon_ranking");
    for (auto* column : each(_guildName, _level, _quality, _fans, _ranking)) {
        column->setLayoutWidth(columnWidth);
        column->setVisible(false);
    }
}

void VTeamItem::setTeam(Ref<Team> shown)
{
    team = std::move(shown);
    VItem::setData(team);
    _onTeam = team ? team->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    setTitle(_name->label(), !team);
    _name->setTeam(team);
    for (auto* const column : { _level, _quality, _fans, _ranking })
        toggleIcon(*column, bool(team));
    if (team)
        showTeam();
    else
        showTitles();
}

void VTeamItem::showTeam()
{
    const auto& lang = G::lang();
    const double quality = team->averageQuality();
    _guildName->setText(team->guild ? team->guild->name : "");
    _level->setText(lang.number(team->level));
    _quality->setText(isSet(quality) ? LangUtils::rounded(lang, quality) : "?");
    _fans->setText(lang.number(team->spectators()));
    _ranking->setText(lang.number(team->ranking));
}

void VTeamItem::showTitles()
{
    const auto& lang = G::lang();
    _name->label().setText(lang.t("league.cols.team"));
    _name->label().setColor(TITLE_COLOR);
    _guildName->setText(lang.t("guild.title"));
    _level->setText(lang.t("lib.general.level"));
    _quality->setText(lang.t("player.carac.quality"));
    _fans->setText(lang.t("team.carac.fans"));
    _ranking->setText(lang.t("lib.general.ranking"));
}

void VTeamItem::setW(double w)
{
    VItem::setW(w);
    _name->setW(columnX(0) - spacing - _name->x());
}

}
