#pragma once

#include "game/guild/ChatMessage.h"
#include "runtime/Signal.h"

namespace game {

class ChatRoom : public Object {
public:
    int guildId = 0; // whose it is
    std::vector<Ref<ChatMessage>> messages; // as they came
    double lastMessageDate = 0; // the server continues from there
    unsigned nbNewMessages = 0; // that wait at the server

    Signal<> signalUpdated;
};

}
