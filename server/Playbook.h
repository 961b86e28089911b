#pragma once

#include "server/Club.h"

namespace server {

// The game plans of a club: "groups" with the settings, and the "strategies" in them. Until the club changes one, it
// has what everybody knows: those plays are numbered downwards from -1, in the order of their types.
class Playbook {
public:
    Playbook(const Office& office, Club& club);

    // Plays that the club has not named are called by their types, in the manager's language.
    Value plans() const;
    // Throws where there is none of that id.
    Value strategy(const Value& strategyId);

    // A play as it may be drawn; throws for what is none.
    Value checked(const Value& drawn) const;
    // What the manager draws, and what he sets. New ones get an id; returned as they are kept.
    Value saveStrategy(const Value& drawn);
    Value enableStrategy(const Value& strategyId, bool enabled);
    // All of that game plan.
    void enableStrategies(const Value& groupId, bool enabled);
    void removeStrategy(const Value& strategyId);
    Value saveGroup(const Value& set);
    // At most one is enabled.
    void enableGroup(const Value& groupId, bool enabled);
    // Throws for the last one.
    void removeGroup(const Value& groupId);

    // For a match of this type, each plan with its "data", "attacks" and "defences".
    Value plansFor(int matchType) const;

private:
    Value named(Value strategy) const;
    Value& find(const char* list, const Value& id);
    Value keep(const char* list, Value item);
    Value checked(const Value& way, const Value& known, bool attacks) const;
    double checked(std::string_view setting, double value) const;

    const Rules& _rules;
    const core::Lang& _texts;
    Value& _plans;
};

}
