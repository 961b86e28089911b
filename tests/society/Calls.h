#pragma once

#include "server/Call.h"

namespace server {

// Calls for a game without guilds, chat and mail of its own. They replace those of the club manager.
std::span<const Call> societyCalls();

}
