#pragma once

#include "runtime/Value.h"

namespace core {

using runtime::Value;

// In replies of a game's server, a number whose name ends in "Time" is a date, counted from the moment of the reply.
// Moves all of them by so many milliseconds: the server back by its own time, the game forward by that of the device.
Value withTimesMoved(const Value& json, double by);

}
