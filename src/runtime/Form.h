#pragma once

#include "runtime/Value.h"

namespace runtime {

// Escapes everything but letters, digits and -_.!~*'().
std::string encodeUri(std::string_view text);
// Throws a DataError for a broken escape. A "+" stays as it is.
std::string decodeUri(std::string_view text);

// Writes a record as application/x-www-form-urlencoded text, with the text form of each value.
std::string writeForm(const Value& fields);
// Reads a form into a record of texts. The last of several equal names counts. Throws a DataError for a broken escape.
Value readForm(std::string_view form);

}
