/*
 * Fills a row for a guild member, or the title row if the member is null. Member rows find the
 * guild through their team; the title row has none, so it asks the screen that holds the list.
 */
#include "game/guild/VGuildTeamItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/guild/Guild.h"
#include "game/team/Team.h"

namespace game {

void VGuildTeamItem::construct()
{
    VTeamItem::construct();
    _figure = addIconLabel(_figureColumn.icon);
    _figure->setW(columnWidth);
    _heals = addText(HorizontalAlign::Right);
    _title = addText(HorizontalAlign::Right);
    _heals->setWidth(columnWidth);
    _title->setWidth(columnWidth);
    setHandCursor(true);
}

void VGuildTeamItem::show(const Ref<GuildTeam>& member)
{
    _member = member;
    // Has to come first, since the lines below read the team set here.
    setTeam(member ? member->team() : nullptr);
    const auto& lang = G::lang();
    toggleIcon(*_figure, bool(team));
    _figure->setText(team ? _figureColumn.text(*team) : lang.t(_figureColumn.title));
    if (_member) {
        const bool own = team && team->guild && team->guild->own;
        // Shows sent before received, such as "3/5".
        _heals->setText(own ? toText(_member->healsSent) + "/" + toText(_member->healsReceived) : "");
        _title->setText(lang.t("guild.title." + toText(_member->guildTitle)));
        return;
    }
    const auto* const screen = holder<IGuildScreen>();
    const auto guild = screen ? screen->shownGuild() : nullptr;
    _heals->setText(guild && guild->own ? lang.t("guild.carac.healsRatio") : "");
    _title->setText(lang.t("guild.title.title"));
}

// Rows with two columns have no figure.
void VGuildTeamItem::setW(double w)
{
    VTeamItem::setW(w);
    _figure->setX(columnX(0));
    // Counts from the right: with three columns, heals and title take 1 and 2, with two columns 0
    // and 1.
    _heals->setX(columnX(columnNumber - 2));
    _title->setX(columnX(columnNumber - 1));
}

}
