/*
 * Chooses the strategy tab that belongs to a message about a player.
 */
#pragma once

#include "edition/Forward.h"
#include "game/inbox/CMessage.h"

namespace edition {

class USCMessage : public CMessage {
public:
    using CMessage::CMessage;

    int getStrategyTab(const Message& message) const override;
};

}
