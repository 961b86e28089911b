#pragma once

#include "server/club/Club.h"

namespace server {

// The game plans ("groups") of a club, and the plays ("strategies") in them. A club starts with standard plays, whose
// ids count down from -1. A standard play gets a positive id when the club changes it.
class Playbook {
public:
    Playbook(const Office& office, Club& club);

    // Describes all game plans and plays. A play without a name gets that of its type, in the manager's language.
    Value plans() const;
    // Describes one play, whose name stays empty if it has none. Throws when there is no such play.
    Value strategy(int strategyId) const;

    // Returns a drawn play with valid values only. Throws when it is no play at all.
    Value checked(const Value& drawn) const;
    // Saves a play, and returns what was saved. A new or standard play gets an id of its own.
    Value saveStrategy(const Value& drawn);
    int enableStrategy(int strategyId, bool enabled); // returns the id, which may be new
    // Enables or disables all plays of a game plan. Unlike with enableStrategy(), their ids stay the same.
    void enableStrategies(int groupId, bool enabled);
    void removeStrategy(int strategyId);
    // Saves a game plan, and returns what was saved. A new one gets an id, and is disabled.
    Value saveGroup(const Value& set);
    // Enables a game plan and disables the others, or disables all.
    void enableGroup(int groupId, bool enabled);
    // Removes a game plan with its plays. Throws when it is the only one.
    void removeGroup(int groupId);

    // Returns the game plans for matches of this type, enabled or not. Each has its settings as "data", and its enabled
    // plays as "attacks" and "defences".
    Value plansFor(int matchType) const;

private:
    Ref<Strategy> read(const Value& drawn) const;
    Value describe(const Strategy& strategy) const;
    // Returns a player's way with valid values only. `known` is his way in the standard play of this type.
    Value checked(const Value& way, const Value& known, bool attacks) const;
    // Returns the value, or the nearest or standard one that the setting can have.
    double checked(std::string_view setting, double value) const;

    const Office& _office;
    const Rules& _rules;
    const core::Lang& _texts;
    Plans& _plans;
};

}
