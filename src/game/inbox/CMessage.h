#pragma once

#include "game/CCache.h"
#include "game/inbox/Message.h"

namespace game {

// The inbox of the manager. Each letter leads to the screen that it is about.
class CMessage : public CCache<std::vector<Ref<Message>>> {
public:
    using Messages = std::vector<Ref<Message>>;

    using CCache::CCache;

    // So many are new.
    void handleNbUnreadMessages(int count);
    // The newest first.
    Promise<Messages> getMessages();
    Promise<Messages> loadMessages();
    // For the manager only: the server knows what it has sent.
    void markAllAsRead();
    virtual void selectHandler(const Ref<Message>& message);
    Promise<> sendMessage(std::string message, std::vector<Ref<Team>> recipients = {});

private:
    Areas changedBy(const Message& unread) const;
    void showInviting(const Value& json);

    int _nbUnreadMessages = 0;
};

}
