#pragma once

#include "server/Rules.h"

#include <string_view>

namespace balance {

using namespace server;

// A play that everybody knows.
Value known(const Rules& rules, std::string_view type);
// One plan for all of a match, with what everybody knows where there are no other plays.
Value plan(const Rules& rules, const Value& settings = {}, Value attacks = {}, Value defences = {});
// Somebody runs so far, and gets the ball there.
Value pass(const Rules& rules, int id, int receiver, double yards, std::string_view type = "A2");

}
