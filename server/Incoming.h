#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

namespace server {

// The fields of a call as all calls may rely on them. What a manager writes is cut to what the game's own inputs hold,
// by the table of their lengths. Throws a DataError for what no game sends.
Value checked(std::string_view path, const Value& fields, const Value& lengths);

// Data in a field. Nested so that it can be kept within other data.
Value readData(const Value& field);

}
