/*
 * Adds a join button to the row of a guild, visible only while that guild isn't the manager's own
 * and still has a free place.
 */
#include "game/guild/VJoinableGuildItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/guild/VGuilds.h"
#include "ui/Button.h"

namespace game {

void VJoinableGuildItem::construct()
{
    VGuildItem::construct();
    _join = put(G::theme().createButtonShort(G::lang().t("guild.action.join")));
    _join->setW(Theme::buttonSmallW);
    _join->setY(half(h() - _join->h()));
    _join->keepsTaps = true;
    // Reads _guild at the click, so the button joins whichever guild the row shows by then.
    _join->click = [this] { return holder<VGuilds>()->join(_guild); };
}

void VJoinableGuildItem::show(const Ref<Guild>& guild)
{
    VGuildItem::show(guild);
    _join->setVisible(_guild && !_guild->own && _guild->nbTeams < _guild->maxTeams);
    _join->setEnabled(holder<VGuilds>()->canJoin());
}

void VJoinableGuildItem::setW(double w)
{
    VGuildItem::setW(w);
    _join->setX(w - padding - _join->w());
}

}
