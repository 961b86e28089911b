#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

namespace server {

// The fields of a call as all calls may rely on them: the tables in Incoming.cpp have their ranges and lengths. What
// the game's own inputs hold is known by their names. Throws a DataError for what no game sends.
Value checked(std::string_view path, const Value& fields, const Value& inputs);
// Of what is named within data.
constexpr std::size_t LONGEST_NAME = 50;

// Data in a field. Nested so that it can be kept within other data.
Value readData(const Value& field);

}
