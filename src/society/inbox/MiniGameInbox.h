#pragma once

#include "runtime/Signal.h"
#include "society/inbox/MiniGameInboxMessage.h"

namespace society {

// The letters to the manager from other members and the server.
class MiniGameInbox : public Model {
public:
    std::vector<Ref<MiniGameInboxMessage>> messages; // oldest first
    std::uint32_t unread = 0;

    Signal<Ref<MiniGameInboxMessage>> signalReceived; // a new letter has arrived
    Signal<> signalChanged; // the manager has opened the inbox, so that nothing is unread

    // Returns null when there is no such letter.
    Ref<MiniGameInboxMessage> getMessage(std::string_view id) const;

    const Fields& fields() const override;
};

}
