#pragma once

#include "server/Game.h"

namespace server {

// How often a club passes, as others see it in its matches. Recent plays count most.
class Tendencies {
public:
    static constexpr int DOWNS = 4;

    // Reads the result of describe(). Without one, the club is balanced.
    explicit Tendencies(const Value& told = {});
    Value describe() const;

    // Counts a play of this club with the ball. Kicks are ignored.
    void add(const Play& attack);

    // 1 for a club that only passes on this down (1 to DOWNS), -1 for one that only runs.
    double passing(int down) const { return _passing[down - 1]; }

private:
    double _passing[DOWNS];
};

}
