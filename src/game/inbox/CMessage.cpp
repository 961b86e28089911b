#include "game/inbox/CMessage.h"

#include "core/JSONUtils.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/guild/CGuild.h"
#include "game/team/Team.h"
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
    sortStable(messages, [](const auto& one, const auto& other) { return one->creationTime > other->creationTime; });
    handleNbUnreadMessages(0);
    setCache(messages);
    co_return messages;
}

void CMessage::markAllAsRead()
{
    for (const auto& message : getCache())
        message->read = true;
}

void CMessage::selectHandler(const Ref<Message>& message)
{
    auto& ui = *cmain.cui;
    if (message->type == "guild.invite")
        ui.showGuild(cmain.cguild->handleGuild(message->data));
    else if (message->type == "message")
        ui.showSendMessage(toInt(message->data["teamId"].toNumber()));
}

Promise<> CMessage::sendMessage(std::string message, std::vector<Ref<Team>> recipients)
{
    std::vector<int> teamIds;
    for (const auto& team : recipients)
        teamIds.push_back(team->teamId);
    return server().sendMessage(message, teamIds);
}

}
