#pragma once

#include "game/CCache.h"
#include "game/inbox/Message.h"

namespace game {

// The manager's inbox.
class CMessage : public CCache<std::vector<Ref<Message>>> {
public:
    using Messages = std::vector<Ref<Message>>;

    using CCache::CCache;

    // Sets the number of unread messages that the server has told. If it has changed, getMessages() loads anew.
    void handleNbUnreadMessages(int count);
    // Returns the messages, newest first, from the cache if it is fresh.
    Promise<Messages> getMessages();
    // Always asks the server, which then counts all messages as read.
    Promise<Messages> loadMessages();
    // Marks the loaded messages as read on this device only. The number of unread messages stays.
    void markAllAsRead();
    // Opens the screen that the message is about, if there is one, or the dialog to answer another manager.
    void selectHandler(const Ref<Message>& message);
    // Returns the first tab of the line-up with places for the player of whom the message tells, or 0.
    virtual int getStrategyTab(const Message&) const { return 0; }
    // Writes to members of the manager's guild. Without recipients, nobody gets the message.
    Promise<> sendMessage(std::string message, std::optional<std::vector<Ref<Team>>> recipients = {});

private:
    // Returns the areas whose loaded data is outdated, given an unread message.
    Areas changedBy(const Message& unread) const;

    int _nbUnreadMessages = 0;
};

}
