#pragma once

#include "edition/Forward.h"
#include "game/inbox/CMessage.h"

namespace edition {

// Messages about a player open the formation that has his post.
class USCMessage : public CMessage {
public:
    using CMessage::CMessage;

    void selectHandler(const Ref<Message>& message) override;

protected:
    int getStrategyTab(const Message& message) const;
};

}
