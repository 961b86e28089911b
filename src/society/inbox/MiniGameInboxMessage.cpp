/*
 * Computes a letter's age from its date, searches its recipients by id, and names its fields for
 * reading and writing.
 */
#include "society/inbox/MiniGameInboxMessage.h"

#include "core/TimeUtils.h"

#include <algorithm>

namespace society {

// The signs differ on purpose: setTime(-5000) puts the date five seconds back, and time() then
// returns about 5000. Without a date the age is NAN.
double MiniGameInboxMessage::time() const { return TimeUtils::now() - date; }
void MiniGameInboxMessage::setTime(double fromNow) { date = TimeUtils::now() + fromNow; }

std::vector<std::string> MiniGameInboxMessage::toIds() const
{
    std::vector<std::string> ids;
    for (const auto& recipient : to)
        ids.push_back(recipient->id);
    return ids;
}

bool MiniGameInboxMessage::hasRecipient(std::string_view recipientId) const
{
    return std::ranges::any_of(to, [&](const auto& recipient) { return recipient->id == recipientId; });
}

const Fields& MiniGameInboxMessage::fields() const
{
    // "title" and "text" have no storage of their own but go through `data`, and "time" goes
    // through `date`. "read" has just a setter, which stores the opposite in `isNew`.
    static const Fields fields {
        { "id", &MiniGameInboxMessage::id },
        { "from", &MiniGameInboxMessage::from },
        { "to", &MiniGameInboxMessage::to },
        { "date", &MiniGameInboxMessage::date },
        { "type", &MiniGameInboxMessage::type },
        { "data", &MiniGameInboxMessage::data },
        { "isNew", &MiniGameInboxMessage::isNew },
        { "title", &MiniGameInboxMessage::title, &MiniGameInboxMessage::setTitle },
        { "text", &MiniGameInboxMessage::text, &MiniGameInboxMessage::setText },
        { "time", &MiniGameInboxMessage::time, &MiniGameInboxMessage::setTime },
        { "read", &MiniGameInboxMessage::setRead },
    };
    return fields;
}

}
