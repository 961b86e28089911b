#pragma once

#include "runtime/Value.h"

namespace runtime {

// Throws a DataError for what is not JSON or nests too deeply.
Value readJson(std::string_view text);
// Shortest numbers; NaN and infinities become null, undefined members are left out.
std::string writeJson(const Value& value);

}
