#pragma once

#include "balance/Goal.h"
#include "server/club/Rules.h"
#include "server/field/Game.h"

#include <span>
#include <vector>

namespace balance {

using namespace server;

// A way to play matches, by default against an equal side with the standard plan.
struct Tactic {
    std::string_view name;
    Goal won; // in percent
    Value (*plans)(const Rules& rules); // of the side that uses the tactic
    // Returns the next attack, as a manager chooses it who watches the match, or undefined to leave it to the plan.
    // `attacks` are those of his side so far.
    Value (*choose)(const Rules& rules, const Play& next, const std::vector<Play>& attacks) = nullptr;
    double better = 1; // the squad's quality, as a multiple of the other one's
    // The plans of the other side, if they aren't the standard one.
    Value (*others)(const Rules& rules) = nullptr;
};
std::span<const Tactic> tactics();

// Returns how many matches the tactic wins, in percent. A draw counts as not won.
double duel(const Rules& rules, const Tactic& tactic, int matches);

// A setting of the plan that should help a side which is stronger, weaker or otherwise unlike the usual one.
struct Setting {
    std::string_view name;
    std::string_view side; // in words
    Force (*force)(); // makes that side, still without plans
    const char* key;
    double value;
};
std::span<const Setting> settings();

// Returns how many more matches such a side wins with the setting than with the standard plan, in percent of all
// matches. A draw counts as not won.
double gain(const Rules& rules, const Setting& setting, int matches);

// Returns averages of matches between equal sides with the standard plan, by the names to print. Points, plays
// and kicks are counted for one side.
Value figures(const Rules& rules, int matches);

// Returns attacks as a good manager draws them: passes of that many yards over the whole width, and runs, so that no
// defence can wait for either.
Value drawnAttacks(const Rules& rules, double yards);

}
