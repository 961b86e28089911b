#pragma once

#include "core/Deferred.h"
#include "game/CPolling.h"
#include "game/guild/ChatRoom.h"

namespace game {

// The chat of the manager's guild. New messages are polled while the chat panel is open.
class CChat : public CPolling {
public:
    using Messages = std::vector<Ref<ChatMessage>>;

    explicit CChat(CMain& root);

    ChatRoom room;

    // Updates the number of messages that wait at the server.
    void handleNewMessages(int count);
    // Promises of messages resolve to all messages of the room, oldest first. getMessages() asks the server only if the
    // room is empty, or if the server counts messages as unread.
    Promise<Messages> getMessages();
    Promise<Messages> loadMessages();
    // Refuses obscene texts. The type is empty for a text that the manager writes, or one of ChatMessage's.
    Promise<Messages> sendMessage(std::string message, std::string type = {});
    // Asks for heals for the manager's club. Fails if its last request was too short a time ago.
    Promise<Messages> askHeals();
    // Sends one heal to the club that has asked for heals with this message.
    Promise<Messages> sendHeals(Ref<ChatMessage> message);
    Promise<Messages> sendMatch(Ref<Match> match);
    // Shows the summary of the match that was sent with the message.
    void showMatch(const Ref<ChatMessage>& message);

    // Loads new messages regularly, for the first time after one interval. `callback` gets all messages of the room
    // after each load that succeeds.
    void startPollingWith(Fn<void(const Messages&)> callback);
    void clear(); // empties the room, without stopping the polling

protected:
    Promise<> loadPolling() override;

private:
    // Runs requests one after the other, since each continues from the date of the last message.
    template <class F> Promise<Messages> stackRequest(F request);
    // Clears the room if the manager's guild has changed.
    void clearAfterGuildChange();
    const Messages& handleMessages(const Value& json);
    // `now` is in milliseconds since 1970. Returns null for heals that were given: they are added to the request.
    Ref<ChatMessage> handleMessage(const Value& item, double now);
    // Returns the club's latest request that still accepts heals, or null.
    Ref<ChatMessage> openRequest(int teamId) const;

    Fn<void(const Messages&)> _callback;
    Promise<> _pendingRequestPromise = resolvedWith();
    // Whether the room has messages that came with the answer to a new one. The server counts them as unread until the
    // next load.
    bool _isUnread = false;
    bool _isLoading = false; // whether a poll waits for its answer
};

}
