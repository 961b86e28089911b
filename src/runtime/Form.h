#pragma once

#include "runtime/Value.h"

namespace runtime {

// Escapes everything but letters, digits and -_.!~*'().
std::string encodeUri(std::string_view text);
// Throws a DataError for a broken escape.
std::string decodeUri(std::string_view text);

// A record as application/x-www-form-urlencoded text, each value by its text form.
std::string writeForm(const Value& fields);
// Each value is a text; of equal names the last counts.
Value readForm(std::string_view form);

}
