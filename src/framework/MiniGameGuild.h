/*
 * Holds a guild's id and ties it to the key "guildId" in a table shared by all instances.
 */
#pragma once

#include "core/Fields.h"
#include "framework/Forward.h"

namespace framework {

// A club of members.
class MiniGameGuild : public Model {
public:
    std::string guildId;

    const Fields& fields() const override
    {
        static const Fields fields { { "guildId", &MiniGameGuild::guildId } };
        return fields;
    }
};

}
