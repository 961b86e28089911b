#pragma once

#include "core/Fields.h"
#include "society/Forward.h"

#include <cmath>

namespace society {

// What stands in a chat: what a member has written, or what has happened.
class MiniGameChatItem : public Model {
public:
    std::uint32_t id = 0;
    std::uint32_t id2 = 0; // of its last change
    std::string memberId;
    std::string pseudo;
    Value m; // the text, or what the event is about
    double date = NAN;
    // It came while nobody was looking.
    bool isNew = false;
    // What the last reply did with it.
    bool isUpdate = false;
    bool isDelete = false;

    // Empty for a message.
    virtual std::string type() const { return _type; }
    void setType(std::string type) { _type = std::move(type); }
    // Its age. It is given from now, so it is negative for the past.
    double t() const;
    void setT(double fromNow);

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

// Of one member, whom another one may have given a title.
class MiniGameChatEventGuild : public MiniGameChatItem {
public:
    std::string type() const override;
    int rights() const;
    std::string getText(const SocietyGame& game) const override;
};

}
