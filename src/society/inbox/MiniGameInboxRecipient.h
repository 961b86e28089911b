#pragma once

#include "core/Fields.h"
#include "society/Forward.h"

namespace society {

// The sender or a recipient of a letter: a member or a whole guild.
class MiniGameInboxRecipient : public Model {
public:
    explicit MiniGameInboxRecipient(std::string id_ = {}, std::string name_ = {})
        : id(std::move(id_))
        , name(std::move(name_))
    {
    }

    std::string id; // of the member or guild; OWN_GUILD for the manager's guild
    std::string name;
    static constexpr auto OWN_GUILD = "guild";

    const Fields& fields() const override
    {
        static const Fields fields {
            { "id", &MiniGameInboxRecipient::id },
            { "memberId", &MiniGameInboxRecipient::id },
            { "guildId", &MiniGameInboxRecipient::id },
            { "name", &MiniGameInboxRecipient::name },
            { "pseudo", &MiniGameInboxRecipient::name },
        };
        return fields;
    }
};

}
