#pragma once

#include "core/Fields.h"
#include "society/Forward.h"

#include <cmath>

namespace society {

// An item in a chat: a member's message, or an event.
class MiniGameChatItem : public Model {
public:
    std::uint32_t id = 0;
    std::uint32_t id2 = 0; // id of the item's last change
    std::string memberId;
    std::string pseudo;
    Value m; // the text, or what the event is about
    double date = NAN;
    // True for an item that arrived while the chat was not visible, until it is marked as read.
    bool isNew = false;
    bool isUpdate = false; // set when the server sends this item again
    bool isDelete = false; // set when the server has deleted this item

    // The type of an event; empty for a message.
    virtual std::string type() const { return _type; }
    void setType(std::string type) { _type = std::move(type); }
    // The item's age in milliseconds. The setter takes the time relative to now, which is negative for the past.
    double t() const;
    void setT(double fromNow);

    // Returns the author's name and the time of the item.
    std::string getTitle(const SocietyGame& game) const;
    virtual std::string getText(const SocietyGame&) const { return {}; }

    const Fields& fields() const override;

protected:
    const std::string& receivedType() const { return _type; }

private:
    std::string _type;
};

class MiniGameChatMessage : public MiniGameChatItem {
public:
    static constexpr std::size_t MAX_MESSAGE_LENGTH = 255;

    std::string getText(const SocietyGame& game) const override;
};

class MiniGameChatEvent : public MiniGameChatItem {
public:
    std::string getText(const SocietyGame& game) const override;
};

// An event in a guild: what a member has done, maybe to another member, such as giving him a title.
class MiniGameChatEventGuild : public MiniGameChatItem {
public:
    std::string type() const override;
    // The new rank of the other member: one of the RIGHTS constants of MiniGameGuildMember. RIGHTS_MEMBER if the event
    // isn't about a rank.
    int rights() const;
    std::string getText(const SocietyGame& game) const override;
};

}
