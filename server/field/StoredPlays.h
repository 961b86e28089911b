#pragma once

#include "server/field/Game.h"

#include <string>
#include <vector>

namespace server {

// Rounds a play as pack() does: yards to a hundredth, times to a millisecond.
Play rounded(Play play);
// Convert a play to a short text, and back. `drawings` has what the sides of the match have drawn; pack() adds what is
// missing there.
std::string pack(const Play& play, std::vector<Value>& drawings);
Play unpack(std::string_view text, const std::vector<Value>& drawings);

}
