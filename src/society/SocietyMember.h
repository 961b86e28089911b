#pragma once

#include "framework/Member.h"
#include "society/Forward.h"

namespace society {

// The manager's account, with guild and inbox.
class SocietyMember : public Member {
public:
    SocietyMember();
    ~SocietyMember() override;

    Ref<MiniGameGuild> guild;
    double guildAskTime = 0; // as the chat's server last sent it; not used
    Ref<MiniGameInbox> inbox;
    // True to accept letters from managers of other guilds, too.
    bool messagesAllowed = false;

    void setMessagesUnread(std::uint32_t unread);
    bool canReceiveMessageFrom(const SocietyMember& member) const;

    const Fields& fields() const override;
};

}
