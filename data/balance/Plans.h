#pragma once

#include "server/club/Rules.h"

#include <string_view>

namespace balance {

using namespace server;

// Returns the standard play of this type, such as "A2" for an attack or "D1" for a defence.
Value known(const Rules& rules, std::string_view type);
// Returns a list with a single plan for the whole match. `settings` replaces some of the default settings. Without a
// list of attacks or of defences, the plan has all standard ones.
Value plan(const Rules& rules, const Value& settings = {}, Value attacks = {}, Value defences = {});
// Returns an attack whose receiver runs to that many yards beyond the line of scrimmage, and gets the ball there.
// `receiver` is the index of his place.
Value pass(const Rules& rules, int id, int receiver, double yards, std::string_view type = "A2");

}
