#pragma once

#include "server/competition/Rounds.h"

namespace server {

// A knock-out tournament. Clubs that nobody plays take the places that are free at the start.
struct Bracket : Model {
    int tournamentId = 0;
    int maxTeams = 0;
    int level = 1; // league level of the club that created it
    std::string code; // empty unless the tournament is private
    bool event = false; // true for a special tournament, see Knockout::event()
    double openTime = 0; // start of the registration
    double startTime = 0;
    std::vector<int> teams; // registered clubs; all clubs once the tournament has started
    std::vector<std::vector<int>> rounds; // match ids of the rounds drawn so far

    const Fields& fields() const override;
};

class Knockout : public Desk {
public:
    using Desk::Desk;

    // Returns the tournament that the club has entered and not left; null when there is none.
    Ref<Bracket> of(int teamId);
    // create(), joinPublic() and join() throw if the manager's club can't join now, such as while it is in another
    // tournament.

    // Creates and joins a private tournament, which starts after `preparation` milliseconds.
    Ref<Bracket> create(int maxTeams, double preparation);
    // Joins a public tournament of about the club's level that is filling up, or creates one.
    Ref<Bracket> joinPublic();
    // Joins a private tournament by its code, or the announced special one, which is paid at once. Also throws for an
    // unknown code.
    Ref<Bracket> join(const std::string& code);
    // Leaves the tournament. Before its start, the gems paid for a special one are refunded; after it, the club's
    // matches are still played, but no longer rewarded.
    void leave();
    // Draws the rounds that are due, and describes the tournament.
    Value describe(Bracket& bracket);
    // Returns the special tournament of the week, which costs gems and pays in gems; null until some days before its
    // start.
    Value event() const;

    // Returns when payOut() has something to do next: at the start, and after each round. INFINITY without a
    // tournament.
    double nextTime() const;
    // Draws the rounds that are due in the tournament of the manager's club, and pays for those that the club has won.
    void payOut();

private:
    // These return null when there is no such tournament.
    Ref<Bracket> load(const Value& id) const;
    Ref<Bracket> findFilling(const std::string& key) const; // `key`: the level, or "code/level" of a special one

    bool takesClubs(const Bracket& bracket) const;
    void save(const Bracket& bracket);
    Ref<Bracket> joinSpecial(const Value& special);
    Ref<Bracket> newBracket(int maxTeams, double startTime) const;
    // Registers the manager's club, without payment. Throws when it can't join now.
    void enter(Bracket& bracket);

    Rounds roundsOf(Bracket& bracket) const;
    Value rewardsOf(const Bracket& bracket) const; // by the number of matches in a round
    void advance(Bracket& bracket);
    // Tells the manager's club the result of its match, and pays if it has won.
    void payOut(const Bracket& bracket, const Fixture& match);
};

}
