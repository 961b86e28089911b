#pragma once

#include "server/Rules.h"

#include <string_view>

namespace balance {

using namespace server;

// Returns a standard play.
Value known(const Rules& rules, std::string_view type);
// Returns a single plan for the whole match. Standard plays fill in where no others are given.
Value plan(const Rules& rules, const Value& settings = {}, Value attacks = {}, Value defences = {});
// Returns an attack whose receiver runs that many yards, and gets the ball there.
Value pass(const Rules& rules, int id, int receiver, double yards, std::string_view type = "A2");

}
