#pragma once

#include "server/Game.h"

#include <iterator>

namespace server {

// How often a club passes, as others see it in its matches. Recent plays count most.
class Tendencies {
public:
    static constexpr int DOWNS = 4;
    // Plays are told apart by their down, and by which of these yards to go for new downs is nearest.
    static constexpr double TO_GO[] { 2, 6, 11 };
    static constexpr std::size_t SITUATIONS = DOWNS * std::size(TO_GO);

    // Reads the result of describe(). Without one, or with one of an older server, the club is balanced.
    explicit Tendencies(const Value& told = {});
    Value describe() const;

    // Counts a play of this club with the ball. Kicks are ignored.
    void add(const Play& attack);

    // 1 for a club that only passes on this down (1 to DOWNS) with about TO_GO[distance] yards to go, -1 for one that
    // only runs.
    double passing(int down, std::size_t distance) const { return _passing[down - 1][distance]; }

private:
    double _passing[DOWNS][std::size(TO_GO)] {};
};

}
