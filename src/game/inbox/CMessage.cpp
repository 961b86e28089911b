/*
 * Keeps the manager's messages and the number of unread ones. A changed number makes the cache
 * outdated, so the next getMessages() loads again. Loading also reloads the game data that unread
 * messages have made outdated, then sets the number to 0.
 */
#include "game/inbox/CMessage.h"

#include "core/ArrayUtils.h"
#include "core/JSONUtils.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/ranking/CRecords.h"
#include "game/team/Team.h"
#include "game/war/CWar.h"
#include "runtime/Sort.h"

namespace game {

void CMessage::handleNbUnreadMessages(int count)
{
    // A letter comes with each new record, and may have been read before the count could change.
    cmain.crecords->resetCache();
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
    // The loops and the sorting below dereference each message, so nulls must go first.
    ArrayUtils::removeNull(messages);
    Areas changed = Area::None;
    for (const auto& message : messages)
        if (!message->read)
            changed |= changedBy(*message);
    reload(changed);
    // Messages with the same time keep the order in which the server sent them.
    sortStable(messages, [](const auto& one, const auto& other) { return one->creationTime > other->creationTime; });
    // Has to precede setCache(): when the number drops to 0, this resets the update time, which
    // would make a cache filled before it outdated at once.
    handleNbUnreadMessages(0);
    setCache(messages);
    co_return messages;
}

Areas CMessage::changedBy(const Message& unread) const
{
    // Once a running war is past its end, a message from before that end no longer counts the war
    // as outdated. With an end at 2000, this concerns a message of 1500, but not one of 2000 or
    // later.
    const War& war = *cmain.cwar->war;
    const bool isOver
        = war.state == War::STATE_RUNNING && war.relativeEndTime() <= 0 && war.endTime > unread.creationTime;
    const Areas changed = unread.kind().changes;
    return isOver ? changed & ~Area::War : changed;
}

void CMessage::markAllAsRead()
{
    for (const auto& message : getCache())
        message->read = true;
}

void CMessage::selectHandler(const Ref<Message>& message) { message->kind().open(*cmain.cui, *message); }

Promise<> CMessage::sendMessage(std::string message, std::optional<std::vector<Ref<Team>>> recipients)
{
    if (!recipients)
        return server().sendMessage(message);
    return server().sendMessage(message, ArrayUtils::pluck(*recipients, &Team::teamId));
}

}
