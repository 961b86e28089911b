#pragma once

#include "game/CCache.h"
#include "game/inbox/Message.h"

namespace game {

// The manager's inbox. Each message leads to a related screen.
class CMessage : public CCache<std::vector<Ref<Message>>> {
public:
    using Messages = std::vector<Ref<Message>>;

    using CCache::CCache;

    // Updates the number of unread messages.
    void handleNbUnreadMessages(int count);
    // Returns the messages, newest first.
    Promise<Messages> getMessages();
    Promise<Messages> loadMessages();
    // Marks all messages as read on this device only. The server counts messages as read when it has sent them.
    void markAllAsRead();
    virtual void selectHandler(const Ref<Message>& message);
    Promise<> sendMessage(std::string message, std::vector<Ref<Team>> recipients = {});

private:
    Areas changedBy(const Message& unread) const;
    void showInviting(const Value& json);

    int _nbUnreadMessages = 0;
};

}
