#pragma once

#include "framework/Member.h"
#include "society/Forward.h"

namespace society {

// A player's account with his guild and his letters.
class SocietyMember : public Member {
public:
    SocietyMember();
    ~SocietyMember() override;

    Ref<MiniGameGuild> guild;
    double guildAskTime = 0;
    Ref<MiniGameInbox> inbox;
    // Also from players of other guilds.
    bool messagesAllowed = false;

    void setMessagesUnread(std::uint32_t unread);
    bool canReceiveMessageFrom(const SocietyMember& member) const;

    const Fields& fields() const override;
};

}
