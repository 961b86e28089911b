#pragma once

#include "core/Deferred.h"
#include "game/CPolling.h"
#include "game/guild/ChatRoom.h"

namespace game {

// The chat of the manager's guild. What is new comes while its panel is open.
class CChat : public CPolling {
public:
    using Messages = std::vector<Ref<ChatMessage>>;

    explicit CChat(CMain& root);

    ChatRoom room;

    // So many wait at the server.
    void handleNewMessages(int count);
    // All that it has, the oldest first.
    Promise<Messages> getMessages();
    Promise<Messages> loadMessages();
    Promise<Messages> sendMessage(std::string message, std::string type = {});
    // For the manager's club, and for that of somebody who has asked.
    Promise<Messages> askHeals();
    Promise<Messages> sendHeals(Ref<ChatMessage> message);
    Promise<Messages> sendMatch(Ref<Match> match);
    void showMatch(const Ref<ChatMessage>& message);

    void startPollingWith(Fn<void(const Messages&)> callback);
    void clear();

protected:
    Promise<> loadPolling() override;

private:
    // One call after the other: each goes on from where the last one ended.
    template <class F> Promise<Messages> stackRequest(F request);
    // Who has come to another guild leaves the former one's lines behind.
    void followGuild();
    const Messages& handleMessages(const Value& json);
    Ref<ChatMessage> handleMessage(const Value& item, double now);
    Ref<ChatMessage> openRequest(int teamId) const;

    Fn<void(const Messages&)> _callback;
    Promise<> _pendingRequestPromise = resolvedWith();
    bool _isLoading = false;
};

}
