#pragma once

#include "balance/Goal.h"
#include "server/Game.h"
#include "server/Rules.h"

#include <span>

namespace balance {

using namespace server;

// How one side plays many matches against an equal one, which leaves all to the standard plan.
struct Tactic {
    std::string_view name;
    Goal won; // in percent
    Value (*plans)(const Rules& rules);
    // Its choice for the next attack, as somebody makes it who watches; undefined for none.
    Value (*choose)(const Rules& rules, const Play& next) = nullptr;
    double better = 1; // how much its squad is
    // What the others do instead.
    Value (*others)(const Rules& rules) = nullptr;
};
std::span<const Tactic> tactics();

// How many it wins, in percent.
double duel(const Rules& rules, const Tactic& tactic, int matches);

// What pays for a side that isn't like the others.
struct Setting {
    std::string_view name;
    std::string_view side;
    Force (*force)();
    const char* key;
    double value;
};
std::span<const Setting> settings();

// How many more matches such a side wins with it than with the standard plan, in percent.
double gain(const Rules& rules, const Setting& setting, int matches);

// What each side does in a match of standard plans, by names.
Value figures(const Rules& rules, int matches);

// Attacks as a good manager has them: passes so far over the whole width, and runs, so that no defence can wait for
// either.
Value drawnAttacks(const Rules& rules, double yards);

}
