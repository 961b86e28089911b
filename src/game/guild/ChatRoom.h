#pragma once

#include "game/guild/ChatMessage.h"

namespace game {

// The chat of the manager's guild, as far as it is loaded.
class ChatRoom : public Object {
public:
    int guildId = 0; // the guild that the messages belong to; 0 without one
    std::vector<Ref<ChatMessage>> messages; // oldest first
    double lastMessageDate = 0; // sent with the next call, which returns only later messages
    unsigned nbNewMessages = 0; // messages that wait at the server
};

}
