#pragma once

#include "edition/Forward.h"
#include "game/inbox/CMessage.h"

namespace edition {

// A message about a new player or a red card opens the first formation that has the player's post.
class USCMessage : public CMessage {
public:
    using CMessage::CMessage;

    void selectHandler(const Ref<Message>& message) override;

protected:
    int getStrategyTab(const Message& message) const;
};

}
