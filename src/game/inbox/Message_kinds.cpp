/*
 * Decides by the type of a message which icon and button it has, which screen it opens and which
 * loaded data it makes outdated. All of this stands in one table, which kind() searches from the
 * top for a type that the message's type begins with. CMessage uses the result twice: to reload
 * outdated areas after loading, and to open a screen when a message is selected.
 */
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/guild/CGuild.h"
#include "game/inbox/CMessage.h"
#include "game/market/VGears.h"

#include <algorithm>

namespace game {

// The team named in the letter becomes the one to reply to.
static void answer(CUI& ui, const Message& letter) { ui.showSendMessage(toInt(letter.data["teamId"].toNumber())); }
// Shared by the messages on won auctions, new players and red cards; the message itself determines
// the tab.
static void showLineUp(CUI& ui, const Message& news) { ui.showStrategies(G::game().cmessage->getStrategyTab(news)); }

// Shows the guild that has sent an invitation. The message contains old data, so the page reloads the guild.
static void showInviting(CUI& ui, const Message& invitation)
{
    auto& guilds = *G::game().cguild;
    const auto guild = guilds.handleGuild(invitation.data);
    // Comes after handleGuild(), so that the old data just taken in doesn't count as fresh.
    guilds.resetUpdateTimeItem(guild->guildId);
    ui.showGuild(guild);
}

// A message is of the first kind that fits.
static const Message::Kind KINDS[] {
    { "auction.overbid", "stadium_auctions", [](CUI& ui) { ui.showAuctions(); } },
    { "auction.won", "stadium_auctions", showLineUp },
    { "gear.overbid", "gear_helmet", [](CUI& ui) { ui.showGears(VGears::AUCTIONS); } },
    { "gear.won", "gear_helmet", [](CUI& ui) { ui.showGears(VGears::EQUIPPED); } },
    { "guild.invite", "icon_friends", showInviting, Area::None, "see" },
    { "guild.excluded", "icon_war", {}, Area::Guild },
    { "guild.war.preparation", "icon_war", [](CUI& ui) { ui.showWar(); } },
    { "guild.war.start", "icon_war", [](CUI& ui) { ui.showWar(); }, Area::War },
    { "guild", "icon_war" },
    { "hcup", "icon_hcup" },
    { "league.up", "icon_championship", [](CUI& ui) { ui.showLeague(); } },
    { "league.rewards", "icon_championship", {}, Area::League },
    { "message", "stadium_small_messages", answer, Area::None, "reply" },
    { "player.injury.start", "icon_injury", [](CUI& ui) { ui.showInfirmary(); } },
    { "player.injury.end", "icon_heals", [](CUI& ui) { ui.showTraining(); } },
    { "player.joined", "gift_player", showLineUp },
    { "player.redcard", "icon_card_red", showLineUp },
    { "player.retire", "icon_time", [](CUI& ui) { ui.showFinances(); } },
    { "tournament.start", "icon_tournament", [](CUI& ui) { ui.showTournament(); }, Area::Tournament },
    { "tournament", "icon_tournament", [](CUI& ui) { ui.showTournament(); } },
    { "worldcup.rewards", "icon_worldcup" },
    { "worldcup", "icon_worldcup", [](CUI& ui) { ui.showWorldCupMenu(); } },
    { "", "stadium_small_messages" },
};

const Message::Kind& Message::kind() const
{
    // The order of the table matters, as a short type also fits the longer ones: "guild.war.start"
    // finds its own line only because "guild" stands further down. "tournament.next" has no line
    // of its own and falls to "tournament". The empty type at the end fits whatever is left, so
    // the search always finds a kind and the result can be dereferenced. That line must stay, and
    // stay last.
    return *std::ranges::find_if(KINDS, [this](const Kind& kind) { return type.starts_with(kind.type); });
}

}
