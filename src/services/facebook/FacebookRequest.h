#pragma once

#include "runtime/Ref.h"
#include "services/Forward.h"

#include <string>

namespace services {

// A request or a gift that a friend has sent to the manager through the social network.
struct FacebookRequest : Object {
    std::string id; // empty when the request came with the launch address
    std::string data; // "ask_" or "send_", followed by the kind of gift
    std::string fromId;
    std::string fromName;
    bool enabled = true; // false if it can't be accepted now; set by MiniGameFacebook::showAcceptRequests()
};

}
