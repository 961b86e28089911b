#pragma once

#include "core/Fields.h"
#include "society/Forward.h"

namespace society {

// A member of a guild, or a manager who asks to become one.
class MiniGameGuildMember : public Model {
public:
    static constexpr int RIGHTS_NONE = -1; // expels a member; nobody in a guild has it
    static constexpr std::uint32_t RIGHTS_MEMBER = 0; // a newcomer, or not accepted yet
    static constexpr std::uint32_t RIGHTS_CONFIRMED = 1; // may invite others
    static constexpr std::uint32_t RIGHTS_RIGHTHAND = 2;
    static constexpr std::uint32_t RIGHTS_CHIEF = 3;

    std::string memberId;
    std::string pseudo;
    double points = 0; // set by the server; the guild ranks its members by them, highest first
    std::uint32_t rights = RIGHTS_MEMBER;
    // Counters of the server, which no view shows.
    std::uint32_t sent = 0;
    std::uint32_t received = 0;

    const Fields& fields() const override;
};

}
