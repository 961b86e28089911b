#pragma once

#include "runtime/Value.h"

namespace runtime {

// Reads and writes values in the AMF 3 format. Dictionaries become records by the text form of their keys, vectors
// become lists, XML becomes text, and typed objects become plain records. Throws a DataError for damaged data.
Value readAmf(std::span<const std::uint8_t> bytes);
Bytes writeAmf(const Value& value);

}
