/*
 * Lists the fields of a member's record by name, in one table that is built at the first call and
 * shared by all instances.
 */
#include "society/guild/MiniGameGuildMember.h"

namespace society {

const Fields& MiniGameGuildMember::fields() const
{
    static const Fields fields {
        { "memberId", &MiniGameGuildMember::memberId },
        { "pseudo", &MiniGameGuildMember::pseudo },
        { "points", &MiniGameGuildMember::points },
        { "rights", &MiniGameGuildMember::rights },
        { "sent", &MiniGameGuildMember::sent },
        { "received", &MiniGameGuildMember::received },
    };
    return fields;
}

}
