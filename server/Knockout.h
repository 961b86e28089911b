#pragma once

#include "server/Rounds.h"

namespace server {

// A tournament: who loses is out. Clubs that nobody plays fill it up until it starts.
struct Bracket : Model {
    int tournamentId = 0;
    int maxTeams = 0;
    int level = 1;
    std::string code; // of a private one
    bool event = false;
    double openTime = 0; // it takes clubs from then on
    double startTime = 0;
    std::vector<int> teams; // that have joined; all once it has started
    std::vector<std::vector<int>> rounds; // of ids of matches

    const Fields& fields() const override;
};

class Knockout : public Desk {
public:
    using Desk::Desk;

    // Null when the club is in none.
    Ref<Bracket> of(int teamId);
    // A private one.
    Ref<Bracket> create(int maxTeams, double preparation);
    // With others of about the same level who come in the same minutes.
    Ref<Bracket> joinPublic();
    // A private one, or the special one that is announced.
    Ref<Bracket> join(const std::string& code);
    // Who leaves a special one before it starts gets his gems back.
    void leave();
    Value describe(Bracket& bracket);
    // The special tournament of the week, from some days before it starts. It costs gems, and brings some.
    Value event() const;

    // Draws the rounds that have come for the manager's own club, and pays what he has won.
    void settle();

private:
    // Null when there is none.
    Ref<Bracket> load(const Value& id) const;
    Ref<Bracket> filling(const std::string& key) const;
    bool takesClubs(const Bracket& bracket) const;
    void save(const Bracket& bracket);
    Ref<Bracket> joinSpecial(const Value& special);
    Ref<Bracket> open(int maxTeams, double startTime) const;
    void enter(Bracket& bracket);
    Rounds roundsOf(Bracket& bracket) const;
    void advance(Bracket& bracket);
    void reward(const Bracket& bracket, const Fixture& match);
};

}
