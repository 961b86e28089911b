#pragma once

#include "runtime/Ref.h"
#include "services/Forward.h"

#include <string>

namespace services {

// What a friend asks the manager for, or sends him, through the social network.
struct FacebookRequest : Object {
    std::string id; // empty for one that came with the launch address
    std::string data; // its kind: "ask_" or "send_", and the type
    std::string fromId;
    std::string fromName;
    bool enabled = true; // may be accepted now
};

}
