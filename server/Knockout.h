#pragma once

#include "server/Rounds.h"

namespace server {

// A knock-out tournament. Clubs that nobody plays take the places that are free at the start.
struct Bracket : Model {
    int tournamentId = 0;
    int maxTeams = 0;
    int level = 1;
    std::string code; // empty unless the tournament is private
    bool event = false;
    double openTime = 0; // start of the registration
    double startTime = 0;
    std::vector<int> teams; // registered clubs; all clubs once the tournament has started
    std::vector<std::vector<int>> rounds; // match ids

    const Fields& fields() const override;
};

class Knockout : public Desk {
public:
    using Desk::Desk;

    // Returns null when the club is in no tournament.
    Ref<Bracket> of(int teamId);
    // Creates a private tournament, which starts after `preparation` milliseconds.
    Ref<Bracket> create(int maxTeams, double preparation);
    // Joins a tournament of about the same level that is filling up, or creates one.
    Ref<Bracket> joinPublic();
    // Joins a private tournament by its code, or the announced special one.
    Ref<Bracket> join(const std::string& code);
    // Leaves the tournament. Before the start of a special one, the gems are refunded.
    void leave();
    Value describe(Bracket& bracket);
    // Returns the special tournament of the week, which costs gems and pays in gems; null until some days before its
    // start.
    Value event() const;

    // Draws the rounds that are due for the manager's own club, and pays the rewards of those it has won.
    void payOut();

private:
    // Returns null when there is no such tournament.
    Ref<Bracket> load(const Value& id) const;
    Ref<Bracket> findFilling(const std::string& key) const;
    bool takesClubs(const Bracket& bracket) const;
    void save(const Bracket& bracket);
    Ref<Bracket> joinSpecial(const Value& special);
    Ref<Bracket> newBracket(int maxTeams, double startTime) const;
    void enter(Bracket& bracket);
    Rounds roundsOf(Bracket& bracket) const;
    void advance(Bracket& bracket);
    void payOut(const Bracket& bracket, const Fixture& match);
};

}
