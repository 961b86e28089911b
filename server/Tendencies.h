#pragma once

#include "server/Game.h"

namespace server {

// How often a club passes, as others see it in its matches. What it did last counts most.
class Tendencies {
public:
    // On a first down, and on later ones with many or few yards to go.
    enum Situation { First, Far, Near, SITUATIONS };

    // As describe() has told them. Of a club that nobody has seen yet, the usual ones.
    explicit Tendencies(const Value& told = {});
    Value describe() const;

    void follow(const Play& attack);

    // From 1 for a club that only passes to -1 for one that only runs.
    double passing(Situation situation) const { return _passing[situation]; }

    // Yards to go.
    static constexpr double MANY = 10, FEW = 2;

private:
    double _passing[SITUATIONS];
};

}
