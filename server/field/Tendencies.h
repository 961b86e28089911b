#pragma once

#include "server/field/Game.h"

#include <iterator>

namespace server {

// How a club plays, as others see it in its matches. Recent plays count most.
class Tendencies {
public:
    static constexpr int DOWNS = 4;
    // Plays are told apart by their down, and by which of these yards to go for new downs is nearest.
    static constexpr double TO_GO[] { 2, 6, 11 };

    struct Habit {
        double passing = 0; // 1 for a club that only passes, -1 for one that only runs
        double wide = 0; // 1 when its defence always stands wide, -1 when it always stands close
    };

    // Reads the result of describe(). Without one, or with one of an older server, the club plays like the standard
    // plan.
    explicit Tendencies(const Value& told = {});
    Value describe() const;

    // Counts a play of this club, which has the ball if it attacks. Kicks are ignored.
    void add(const Play& play, bool attacks);

    // What the club does on this down (1 to DOWNS) with about TO_GO[distance] yards to go.
    const Habit& habit(int down, std::size_t distance) const { return _habits[down - 1][distance]; }
    double pace() const { return _pace; } // as in Play

private:
    Habit _habits[DOWNS][std::size(TO_GO)] {};
    double _pace = 0.5;
};

}
