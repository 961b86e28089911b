#pragma once

#include "runtime/Value.h"

namespace runtime {

// Throws a DataError for a text that is not JSON or nests too deeply.
Value readJson(std::string_view text);
// NaN and infinities become null, and undefined members are left out.
std::string writeJson(const Value& value);

}
