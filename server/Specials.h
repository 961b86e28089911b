#pragma once

#include "server/Forward.h"

#include <string_view>

// What a club can get once a week with the gems that it buys in the store.
namespace server {

// Into what the club is told about itself, while there is an offer.
void describeSpecial(const Office& office, Value& club);
// Keeps what was paid for until the club's next call, which hands it over.
void keepSpecial(Store& store, std::string_view memberId, std::string_view name);
void handOverSpecial(Office& office);

}
