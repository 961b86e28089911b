#pragma once

#include "server/Forward.h"

#include <string_view>

// Special offers, which a club can get once a week along with gems that it buys in the store.
namespace server {

// Adds the current offer to the description of a club, if there is one.
void describeSpecial(const Office& office, Value& club);
// Saves an offer that is paid for now. The club's next call delivers it. Names of other purchases are ignored.
void saveSpecial(Store& store, std::string_view memberId, std::string_view name, double now);
// Returns when the offers were paid for that the manager's club hasn't got yet. INFINITY if there are none.
double paidTime(const Office& office);
// Gives the manager's club the offers that were paid for.
void deliverSpecials(Office& office);

}
