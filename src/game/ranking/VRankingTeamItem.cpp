/*
 * Fills a ranking row with the club's place, name, guild and figures. Showing a team sets the
 * contents, and setW() spreads the parts over the width.
 */
#include "game/ranking/VRankingTeamItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/guild/Guild.h"
#include "game/team/Team.h"
#include "ui/Image.h"

namespace game {

constexpr double MEDAL_SCALE = 0.35, GUILD_WIDTH = 215;
// construct() and show() must use the same columns, as the first creates them and the second fills
// them.
constexpr Column<Team> COLUMNS[] { VTeamItem::level(100), VTeamItem::fans(100) };
constexpr std::pair<const char*, Color> MEDALS[] { { "medal_gold", 0xFFD700 }, { "medal_silver", 0xC0C0C0 },
    { "medal_bronze", 0xCD7F32 } };

void VRankingTeamItem::construct()
{
    VTeamItem::construct();
    _rank = &add<VRanking>();
    _rank->setPosition(padding, half(h() - _rank->height()));
    _medal = &add<Image>();
    _guildName = addText(HorizontalAlign::Left);
    _guildName->setWidth(GUILD_WIDTH);
    addColumns(COLUMNS);
    setHandCursor(true);
}

void VRankingTeamItem::show(const Ref<Team>& shown)
{
    setTeam(shown);
    showColumns(COLUMNS, shown);
    // A row without a team shows the title of the guild column, and its rank and medal are hidden.
    _guildName->setText(!team ? G::lang().t("guild.title") : team->guild ? team->guild->name : "");
    _rank->setVisible(bool(team));
    const int place = team ? team->ranking : 0;
    // Place 0, used when there is no team, gets no medal. This check also keeps the index place -
    // 1 within MEDALS.
    const bool hasMedal = place >= 1 && place <= 3;
    _medal->setVisible(hasMedal);
    _rank->setRank(place);
    _rank->setBackgroundColor(hasMedal ? MEDALS[place - 1].second : Color(0xFFFFFF));
    if (!hasMedal)
        return;
    _medal->setTexture(G::theme().texture(MEDALS[place - 1].first));
    _medal->readjustSize();
    _medal->setScale(MEDAL_SCALE);
    // Comes after the new texture and scale, because it needs the final width. The medal's middle
    // lies on the right edge of the rank.
    _medal->setX(_rank->x() + _rank->width() - half(_medal->width()));
}

void VRankingTeamItem::setW(double w)
{
    VTeamItem::setW(w);
    _name->setX(_rank->x() + _rank->width() + spacing + G::theme().gap);
    // The guild's name is placed from the right, against the first column. The club's name then
    // takes what is left between the rank and the guild, so it has to be set last.
    _guildName->setX(columnX(0) - spacing - GUILD_WIDTH);
    _name->setW(_guildName->x() - spacing - _name->x());
}

}
