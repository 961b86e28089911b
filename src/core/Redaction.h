#pragma once

#include <string>
#include <string_view>

namespace core {

// The text without the values of login codes, session ids, tokens, passwords and receipts, whether they stand in JSON,
// in a form or in an address.
std::string redact(std::string_view text);

}
