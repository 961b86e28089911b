#pragma once

#include "server/club/Rules.h"

#include <string>
#include <vector>

namespace balance {

using namespace server;

// Returns how many matches the plans win against others with an equal squad, in percent. A draw isn't won. Equal seeds
// have equal luck. If `others` is undefined, the rivals are clubs of all styles that nobody plays, and they adapt.
double won(const Rules& rules, const Value& plans, const Value& others, int seed, int matches);

// Returns plans to begin a search with: the standard one, pairs for many and for few yards to go, and plans for each
// down.
std::vector<Value> firstPlans(const Rules& rules);

// Changes the plans `best` again and again, by all that a manager can set and draw. Each step tries changed plans in up
// to `matches` matches, a multiple of 8, and keeps them if they win clearly more often. Returns the plans after the
// last step.
Value searchPlans(const Rules& rules, const Value& others, Value best, int seed, int steps, int matches);

// Returns in words the settings that differ from the standard plan, and all plays.
std::string describe(const Rules& rules, const Value& plans);

}
