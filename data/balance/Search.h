#pragma once

#include "server/Rules.h"

#include <string>
#include <vector>

namespace balance {

using namespace server;

// How many matches plans win against others of an equal squad, in percent. Equal seeds have equal luck.
double won(const Rules& rules, const Value& plans, const Value& others, int seed, int matches);

// Plans to begin a search with: the standard one, and pairs for many and for few yards to go.
std::vector<Value> firstPlans(const Rules& rules);

// Changes plans again and again, by all that a manager can set and draw, and keeps what beats the others more often.
Value searchPlans(const Rules& rules, const Value& others, Value best, int seed, int steps, int matches);

// What plans change of the standard one, in words.
std::string tell(const Rules& rules, const Value& plans);

}
