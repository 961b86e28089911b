#pragma once

#include "runtime/Value.h"

namespace core {

using runtime::Value;

// Moves all dates in a reply of the game server by a number of milliseconds. Dates are numbers whose names end in
// "Time", and count from the moment of the reply: the server subtracts its own time, and the game adds that of the
// device.
Value withTimesMoved(const Value& json, double by);

}
