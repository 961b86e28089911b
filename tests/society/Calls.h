#pragma once

#include "server/Call.h"

namespace server {

// Those of a game that has no guilds, chat and mail of its own: they take the place of the club manager's.
std::span<const Call> societyCalls();

}
