#pragma once

#include <string>
#include <string_view>

namespace core {

// Returns the text with "***" in place of login codes, session ids, tokens, passwords and receipts, whether they stand
// in JSON, in a form or in an address.
std::string redact(std::string_view text);

}
