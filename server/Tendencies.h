#pragma once

#include "server/Game.h"

namespace server {

// How a club plays, as others see it in its matches. What it did last counts most.
class Tendencies {
public:
    // On a first down, and on later ones with many or few yards to go.
    enum Situation { First, Far, Near, SITUATIONS };

    // As describe() has told them. Of a club that nobody has seen yet, the usual ones.
    explicit Tendencies(const Value& told = {});
    Value describe() const;

    void follow(const Play& play, bool attacks);

    // From 1 for a club that only passes to -1 for one that only runs.
    double passing(Situation situation) const { return _passing[situation]; }
    // From 1 for a defence that stands against passes to -1 for one against runs.
    double wide(Situation situation) const { return _wide[situation]; }

    // Yards to go.
    static constexpr double MANY = 10, FEW = 2;

private:
    double _passing[SITUATIONS];
    double _wide[SITUATIONS];
};

}
