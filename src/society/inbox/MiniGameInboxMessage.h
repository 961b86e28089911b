#pragma once

#include "society/inbox/MiniGameInboxRecipient.h"

#include <cmath>
#include <string_view>

namespace society {

// A letter in the inbox, or one that the manager writes.
class MiniGameInboxMessage : public Model {
public:
    static constexpr std::size_t REPLY_LINE_LENGTH = 20; // length of a quoted line in a reply

    std::string id;
    Ref<MiniGameInboxRecipient> from; // null for the game server
    std::vector<Ref<MiniGameInboxRecipient>> to;
    double date = NAN; // milliseconds since 1970
    std::string type; // "message" for a manager's letter, or what the game server tells, such as "guild.invite"
    Value data; // "title" and "message", or what the type needs
    bool isNew = false;

    std::string title() const { return part("title"); }
    void setTitle(std::string title) { data.set("title", std::move(title)); }
    std::string text() const { return part("message"); }
    void setText(std::string text) { data.set("message", std::move(text)); }

    // The letter's age in milliseconds. The setter takes the time relative to now, which is negative for the past.
    double time() const;
    void setTime(double fromNow);
    void setRead(bool read) { isNew = !read; }

    std::vector<std::string> toIds() const;
    bool hasRecipient(std::string_view recipientId) const;

    const Fields& fields() const override;

private:
    std::string part(const char* name) const { return data[name].isNothing() ? "" : data[name].toText(); }
};

}
