/*
 * Gives the account its inbox on construction, so that an unread count can be stored in it at
 * once.
 */
#include "society/SocietyMember.h"

#include "society/guild/MiniGameGuild.h"
#include "society/inbox/MiniGameInbox.h"

namespace society {

SocietyMember::SocietyMember()
    : inbox(make<MiniGameInbox>())
{
}
SocietyMember::~SocietyMember() = default;

void SocietyMember::setMessagesUnread(std::uint32_t unread) { inbox->unread = unread; }

bool SocietyMember::canReceiveMessageFrom(const SocietyMember& member) const
{
    // Compares ids because two members may hold separate objects for the same guild; two members
    // without a guild don't match.
    return messagesAllowed || (guild && member.guild && guild->guildId == member.guild->guildId);
}

const Fields& SocietyMember::fields() const
{
    static const Fields fields { Member::fields(),
        {
            { "guild", &SocietyMember::guild },
            { "guildAskTime", &SocietyMember::guildAskTime },
            { "inbox", &SocietyMember::inbox },
            { "messagesAllowed", &SocietyMember::messagesAllowed },
            { "messagesUnread", &SocietyMember::setMessagesUnread },
        } };
    return fields;
}

}
