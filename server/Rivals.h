#pragma once

#include "server/Club.h"
#include "server/Tendencies.h"

namespace server {

class Office;

// The clubs of the whole game as lists show them: without their players, and without making those whom nobody plays.
class Rivals {
public:
    explicit Rivals(Office& office)
        : _office(office)
    {
    }

    Value describe(int teamId);
    // What it is worth on the field: the quality of its players, as far as they are rested.
    double strength(int teamId);
    // The same at that time, where nobody plays it.
    double strength(int teamId, double time);
    // Of a team that nobody plays.
    static double strength(const Rules& rules, int teamId, int level);

    // How a team plays that nobody leads: it keeps to what it does best.
    enum Style { Mixed, Passing, Running };
    static Style style(int teamId) { return Style(teamId / 7 % 3); }
    static Value plans(const Rules& rules, Style style); // as a Playbook gives them
    // Those for a match against a club that was seen to play like that.
    static Value answer(const Rules& rules, Style style, const Tendencies& other);

    // Clubs that nobody plays, of that level or the nearest ones, none named like another one or like those excluded.
    std::vector<int> find(int level, std::size_t count, const std::vector<int>& excluded, int seed) const;
    // The other one comes down for it, so that each level keeps its clubs.
    void promote(int teamId, int level, int other) const;

private:
    std::vector<int> ofLevel(int level) const;
    void keep(int level, const std::vector<int>& clubs) const;
    void move(int teamId, int level) const;

    Office& _office;
};

}
