#pragma once

#include "core/LocalData.h"
#include "society/SocietyController.h"
#include "society/chat/MiniGameChat.h"

namespace society {

// The chat of a guild. After startPolling(), asks the server for new items, more often while the chat is busy or
// visible.
class MiniGameChats : public SocietyController {
public:
    explicit MiniGameChats(SocietyGame& root);

    Ref<MiniGameChat> chat;
    // Replaces `chat` by an empty room without listeners, and forgets what the manager has seen.
    void reset();

    bool isVisible() const { return _isVisible; }
    // Call this when the chat opens or closes. Both mark its items as read.
    void setVisible(bool visible);
    bool hasUnseenMessages() const;
    // The date of the newest item that the manager has seen, in milliseconds since 1970; NaN at first.
    double lastSeenDate() const;

    // Polling ends by itself when the manager is in no guild; call this again when he has joined one.
    void startPolling();
    void stopPolling();

    Promise<Value> post(std::string message);
    // Gets the new items from the server. The first time, also marks the room as loaded.
    Promise<Value> load();
    // Sends parameters to the server, merges the items of the reply and returns it.
    Promise<Value> send(Value params = {});

    // Returns the item for a part of the reply: the known item with its changes, or a new one that is not in the room
    // yet.
    Ref<MiniGameChatItem> handleItem(const Value& json);
    // Add or remove an item and notify the listeners of the room; updateItem() only notifies them.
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
    // Completes with the last request.
    Promise<> _sendPromise = resolvedWith();
};

}
