#pragma once

#include "balance/Goal.h"
#include "server/Game.h"
#include "server/Rules.h"

#include <span>

namespace balance {

using namespace server;

// A way to play matches against an equal side, which uses the standard plan.
struct Tactic {
    std::string_view name;
    Goal won; // in percent
    Value (*plans)(const Rules& rules);
    // Returns the next attack, as a manager chooses it who watches the match; undefined for none.
    Value (*choose)(const Rules& rules, const Play& next) = nullptr;
    double better = 1; // how much better the squad is than the other one
    // The plans of the other side, if they aren't the standard one.
    Value (*others)(const Rules& rules) = nullptr;
};
std::span<const Tactic> tactics();

// Returns how many matches the tactic wins, in percent. A draw counts as not won.
double duel(const Rules& rules, const Tactic& tactic, int matches);

// A setting that pays for a side which isn't like the others.
struct Setting {
    std::string_view name;
    std::string_view side;
    Force (*force)();
    const char* key;
    double value;
};
std::span<const Setting> settings();

// Returns how many more matches such a side wins with the setting than with the standard plan, in percent of all
// matches. A draw counts as not won.
double gain(const Rules& rules, const Setting& setting, int matches);

// Returns what each side does in a match of standard plans, by names.
Value figures(const Rules& rules, int matches);

// Returns attacks as a good manager draws them: passes of that many yards over the whole width, and runs, so that no
// defence can wait for either.
Value drawnAttacks(const Rules& rules, double yards);

}
