/*
 * Finds letters by comparing ids one after another, and names the two members that can be read and
 * written as fields; the signals are not among them.
 */
#include "society/inbox/MiniGameInbox.h"

#include <algorithm>

namespace society {

Ref<MiniGameInboxMessage> MiniGameInbox::getMessage(std::string_view id) const
{
    const auto found = std::ranges::find(messages, id, &MiniGameInboxMessage::id);
    return found == messages.end() ? nullptr : *found;
}

const Fields& MiniGameInbox::fields() const
{
    static const Fields fields { { "unread", &MiniGameInbox::unread }, { "messages", &MiniGameInbox::messages } };
    return fields;
}

}
