#pragma once

#include "edition/Forward.h"
#include "game/inbox/CMessage.h"

namespace edition {

// When the manager selects a message about a player whom he has bought or who got a red card, opens the first formation
// that has the player's post.
class USCMessage : public CMessage {
public:
    using CMessage::CMessage;

    void selectHandler(const Ref<Message>& message) override;

protected:
    // Returns the index of that formation, or 0 if there is none.
    int getStrategyTab(const Message& message) const;
};

}
