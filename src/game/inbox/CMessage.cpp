#include "game/inbox/CMessage.h"

#include "core/ArrayUtils.h"
#include "core/JSONUtils.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/guild/CGuild.h"
#include "game/market/VGears.h"
#include "game/team/Team.h"
#include "game/war/CWar.h"
#include "runtime/Sort.h"

namespace game {

void CMessage::handleNbUnreadMessages(int count)
{
    if (count == _nbUnreadMessages)
        return;
    resetUpdateTime();
    _nbUnreadMessages = count;
    if (const auto& team = cmain.team) {
        team->nbUnreadMessages = count;
        team->signalNewMessage.dispatch();
    }
    cmain.csounds->notification("messages", count);
}

Promise<CMessage::Messages> CMessage::getMessages()
{
    return getData([this] { return loadMessages(); });
}

Promise<CMessage::Messages> CMessage::loadMessages()
{
    const Value json = co_await server().loadMessages();
    Messages messages;
    JSONUtils::fromJSONArray(messages, json["list"]);
    ArrayUtils::removeNull(messages);
    Areas changed = Area::None;
    for (const auto& message : messages)
        if (!message->read)
            changed |= changedBy(*message);
    reload(changed);
    sortStable(messages, [](const auto& one, const auto& other) { return one->creationTime > other->creationTime; });
    handleNbUnreadMessages(0);
    setCache(messages);
    co_return messages;
}

Areas CMessage::changedBy(const Message& unread) const
{
    const auto& type = unread.type;
    if (type == "league.rewards")
        return Area::League;
    if (type == "tournament.start")
        return Area::Tournament;
    if (type == "guild.excluded")
        return Area::Guild;
    const War& war = *cmain.cwar->war;
    const bool isOver
        = war.state == War::STATE_RUNNING && war.relativeEndTime() <= 0 && war.endTime > unread.creationTime;
    return type == "guild.war.start" && !isOver ? Area::War : Area::None;
}

void CMessage::markAllAsRead()
{
    for (const auto& message : getCache())
        message->read = true;
}

// Shows the guild that has sent an invitation. The message contains old data, so the page reloads the guild.
void CMessage::showInviting(const Value& json)
{
    const auto guild = cmain.cguild->handleGuild(json);
    cmain.cguild->resetUpdateTimeItem(guild->guildId);
    cmain.cui->showGuild(guild);
}

void CMessage::selectHandler(const Ref<Message>& message)
{
    static const std::map<std::string_view, Fn<void(CUI&)>> SCREENS {
        { "auction.overbid", [](CUI& ui) { ui.showAuctions(); } },
        { "gear.overbid", [](CUI& ui) { ui.showGears(VGears::AUCTIONS); } },
        { "gear.won", [](CUI& ui) { ui.showGears(VGears::EQUIPPED); } },
        { "guild.war.start", [](CUI& ui) { ui.showWar(); } },
        { "guild.war.preparation", [](CUI& ui) { ui.showWar(); } },
        { "league.up", [](CUI& ui) { ui.showLeague(); } },
        { "player.injury.start", [](CUI& ui) { ui.showInfirmary(); } },
        { "player.injury.end", [](CUI& ui) { ui.showTraining(); } },
        { "player.retire", [](CUI& ui) { ui.showFinances(); } },
        { "tournament.start", [](CUI& ui) { ui.showTournament(); } },
        { "tournament.rewards", [](CUI& ui) { ui.showTournament(); } },
        { "tournament.rewards2", [](CUI& ui) { ui.showTournament(); } },
        { "tournament.lost", [](CUI& ui) { ui.showTournament(); } },
        { "worldcup.start", [](CUI& ui) { ui.showWorldCupMenu(); } },
        { "worldcup.overbid", [](CUI& ui) { ui.showWorldCupMenu(); } },
    };
    auto& ui = *cmain.cui;
    if (message->type == "guild.invite")
        showInviting(message->data);
    else if (message->type == "message")
        ui.showSendMessage(toInt(message->data["teamId"].toNumber()));
    else if (const auto screen = SCREENS.find(message->type); screen != SCREENS.end())
        screen->second(ui);
}

Promise<> CMessage::sendMessage(std::string message, std::vector<Ref<Team>> recipients)
{
    return server().sendMessage(message, ArrayUtils::pluck(recipients, &Team::teamId));
}

}
