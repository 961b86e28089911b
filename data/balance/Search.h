#pragma once

#include "server/Rules.h"

#include <string>
#include <vector>

namespace balance {

using namespace server;

// Returns how many matches the plans win against others with an equal squad, in percent. Equal seeds have equal luck.
double won(const Rules& rules, const Value& plans, const Value& others, int seed, int matches);

// Returns plans to begin a search with: the standard one, and pairs for many and for few yards to go.
std::vector<Value> firstPlans(const Rules& rules);

// Changes the plans again and again, by all that a manager can set and draw. Returns those that beat the others most
// often.
Value searchPlans(const Rules& rules, const Value& others, Value best, int seed, int steps, int matches);

// Returns in words what the plans change of the standard one.
std::string describe(const Rules& rules, const Value& plans);

}
