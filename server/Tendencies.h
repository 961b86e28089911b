#pragma once

#include "server/Game.h"

namespace server {

// How often a club passes, as others see it in its matches. Recent plays count most.
class Tendencies {
public:
    // First down, and later downs with many or few yards to go.
    enum Situation { First, Far, Near, SITUATIONS };

    // Reads the result of describe(). Without one, the club is balanced.
    explicit Tendencies(const Value& told = {});
    Value describe() const;

    void add(const Play& attack);

    // 1 for a club that only passes, -1 for one that only runs.
    double passing(Situation situation) const { return _passing[situation]; }

    // Yards to go.
    static constexpr double MANY = 10, FEW = 2;

private:
    double _passing[SITUATIONS];
};

}
