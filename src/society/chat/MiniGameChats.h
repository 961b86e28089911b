#pragma once

#include "core/LocalData.h"
#include "society/SocietyController.h"
#include "society/chat/MiniGameChat.h"

namespace society {

// A chat of the framework's guilds. It asks for what is new, more often while the room is busy or on the screen.
class MiniGameChats : public SocietyController {
public:
    explicit MiniGameChats(SocietyGame& root);

    Ref<MiniGameChat> chat;
    // Another room, of which the manager has seen nothing.
    void reset();

    // On the screen.
    bool isVisible() const { return _isVisible; }
    void setVisible(bool visible);
    bool hasUnseenMessages() const;
    // Of the newest item that the manager has seen; NaN at first.
    double lastSeenDate() const;

    void startPolling();
    void stopPolling();

    Promise<Value> post(std::string message);
    Promise<Value> load();
    // Tells what the server has answered.
    Promise<Value> send(Value params = {});

    // What comes for an item: the one that it changes, or a new one that is not in the room yet.
    Ref<MiniGameChatItem> handleItem(const Value& json);
    void addItem(const Ref<MiniGameChatItem>& item);
    void updateItem(const Ref<MiniGameChatItem>& item);
    void removeItem(std::uint32_t id);

protected:
    void construct() override;
    void onDispose() override { stopPolling(); }

private:
    Promise<> poll();
    Millis getDelay(bool success) const;
    Promise<Value> request(Value params);
    void merge(const Value& reply);
    void saveSeen(const MiniGameChatItem& newest);

    Ref<LocalData> _localData;
    bool _isVisible = false;
    Scope _polling;
    bool _isPolling = false;
    // Settled with the last request that was made.
    Promise<> _sendPromise = resolvedWith();
};

}
