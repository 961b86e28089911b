#pragma once

#include "core/Fields.h"
#include "framework/Forward.h"

namespace framework {

// What other members and the server wrote to the player.
class MiniGameInbox : public Model {
public:
    std::uint32_t unread = 0;

    const Fields& fields() const override
    {
        static const Fields fields { { "unread", &MiniGameInbox::unread } };
        return fields;
    }
};

}
