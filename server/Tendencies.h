#pragma once

#include "server/Game.h"

namespace server {

// How often a club passes, as others see it in its matches. Recent plays count most.
class Tendencies {
public:
    // First down; a later down with more than (MANY + FEW) / 2 yards to go; any other later down.
    enum Situation { First, Far, Near, SITUATIONS };

    // Reads the result of describe(). Without one, the club is balanced.
    explicit Tendencies(const Value& told = {});
    Value describe() const;

    // Counts a play of this club with the ball. Kicks are ignored.
    void add(const Play& attack);

    // 1 for a club that only passes, -1 for one that only runs.
    double passing(Situation situation) const { return _passing[situation]; }

    // Typical yards to go in the situations Far and Near.
    static constexpr double MANY = 10, FEW = 2;

private:
    double _passing[SITUATIONS];
};

}
