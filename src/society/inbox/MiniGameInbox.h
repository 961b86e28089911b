#pragma once

#include "runtime/Signal.h"
#include "society/inbox/MiniGameInboxMessage.h"

namespace society {

// What other members and the server wrote to the manager.
class MiniGameInbox : public Model {
public:
    std::vector<Ref<MiniGameInboxMessage>> messages;
    std::uint32_t unread = 0;

    Signal<Ref<MiniGameInboxMessage>> signalReceived;
    Signal<> signalChanged;

    // Null when there is none.
    Ref<MiniGameInboxMessage> getMessage(std::string_view id) const;

    const Fields& fields() const override;
};

}
