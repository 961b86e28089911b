#pragma once

#include "game/guild/ChatMessage.h"
#include "runtime/Signal.h"

namespace game {

class ChatRoom : public Object {
public:
    int guildId = 0; // the guild that the messages belong to
    std::vector<Ref<ChatMessage>> messages; // oldest first
    double lastMessageDate = 0; // the date from which the next call continues
    unsigned nbNewMessages = 0; // messages that wait at the server

    Signal<> signalUpdated;
};

}
