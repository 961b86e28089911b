#pragma once

#include "server/club/Club.h"
#include "server/field/Tendencies.h"

namespace server {

class Office;

// Data of all clubs for lists, without their players. Clubs that nobody plays are described without creating them.
class Rivals {
public:
    explicit Rivals(Office& office)
        : _office(office)
    {
    }

    Value describe(int teamId);
    // Returns the mean quality of the players.
    double strength(int teamId);
    // Strength at a time (milliseconds since 1970), for a team that nobody plays.
    double strength(int teamId, double time);
    // Strength on a league level, for a team that nobody plays.
    static double strength(const Rules& rules, int teamId, int level);

    // The style of a team that nobody plays. It never changes.
    enum Style { Mixed, Passing, Running };
    static Style style(int teamId) { return Style(teamId / 7 % 3); }
    static Value plans(const Rules& rules, Style style); // in the format of Playbook::plansFor()
    // Returns the plans that a team of this style uses against a club with these tendencies.
    static Value answer(const Rules& rules, Style style, const Tendencies& other);

    // Finds clubs that nobody plays on that league level, or on the nearest ones. Their names differ from each other
    // and from those of the excluded clubs. The same seed finds the same clubs until one is promoted.
    std::vector<int> find(int level, std::size_t count, const std::vector<int>& excluded, int seed) const;
    // Moves a club up to a league level, and `other` from there to its former one, so that the number of clubs on each
    // level stays the same. If `other` isn't on that level, only the first club moves.
    void promote(int teamId, int level, int other) const;

private:
    std::vector<int> ofLevel(int level) const;
    void saveLevel(int level, const std::vector<int>& clubs) const;
    void move(int teamId, int level) const;

    Office& _office;
};

}
