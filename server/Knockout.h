#pragma once

#include "server/Rounds.h"

namespace server {

// A tournament: who loses is out. Clubs that nobody plays fill it up until it starts.
struct Bracket : Model {
    int tournamentId = 0;
    int maxTeams = 0;
    int level = 1;
    std::string code; // of a private one
    double openTime = 0; // it takes clubs from then on
    double startTime = 0;
    std::vector<int> teams; // that have joined; all once it has started
    Value rounds = Value::list(); // of ids of matches

    const Fields& fields() const override;
};

class Knockout {
public:
    explicit Knockout(Office& office)
        : _office(office)
    {
    }

    // Null when the club is in none.
    Ref<Bracket> of(int teamId);
    Ref<Bracket> create(int maxTeams, double preparation, bool isPrivate);
    Ref<Bracket> find(const std::string& code) const;
    void join(Bracket& bracket);
    void leave();
    Value describe(Bracket& bracket);

    // Draws the rounds that have come for the player's own club, and pays what he has won.
    void settle();

private:
    void save(const Bracket& bracket);
    Rounds roundsOf(Bracket& bracket) const;
    void advance(Bracket& bracket);
    void reward(const Bracket& bracket, const Fixture& match);

    Office& _office;
};

}
