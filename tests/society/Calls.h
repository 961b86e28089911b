#pragma once

#include "server/host/Call.h"

namespace server {

// Returns the calls of guilds, chats and letters for games without their own. Added to a host, they replace the club
// manager's calls of the same names.
std::span<const Call> societyCalls();

}
