#include "game/guild/VGuildTeamItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/guild/Guild.h"
#include "game/team/Team.h"

namespace game {

void VGuildTeamItem::construct()
{
    VTeamItem::construct();
    _value = addIconLabel(_worth.icon);
    _value->setW(columnWidth);
    _heals = addText(HorizontalAlign::Right);
    _title = addText(HorizontalAlign::Right);
    _heals->setWidth(columnWidth);
    _title->setWidth(columnWidth);
    setHandCursor(true);
}

void VGuildTeamItem::show(const Ref<GuildTeam>& member)
{
    _member = member;
    setTeam(member ? member->team() : nullptr);
    const auto& lang = G::lang();
    toggleIcon(*_value, bool(team));
    _value->setText(team ? _worth.text(*team) : lang.t(_worth.title));
    if (_member) {
        const bool own = team && team->guild && team->guild->own;
        _heals->setText(own ? toText(_member->healsSent) + "/" + toText(_member->healsReceived) : "");
        _title->setText(lang.t("guild.title." + toText(_member->guildTitle)));
        return;
    }
    const auto* const screen = holder<IGuildScreen>();
    const auto guild = screen ? screen->shownGuild() : nullptr;
    _heals->setText(guild && guild->own ? lang.t("guild.carac.healsRatio") : "");
    _title->setText(lang.t("guild.title.title"));
}

// Subclasses with fewer columns leave out the first.
void VGuildTeamItem::setW(double w)
{
    VTeamItem::setW(w);
    _value->setX(columnX(0));
    _heals->setX(columnX(columnNumber - 2));
    _title->setX(columnX(columnNumber - 1));
}

}
