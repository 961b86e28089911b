#pragma once

#include "server/competition/League.h"
#include "server/competition/Rounds.h"

#include <optional>

namespace server {

// A cup. The two best clubs of each group go on to the knock-out rounds.
struct Cup : Model {
    std::string cupId;
    int level = 1; // higher for better clubs
    int matchType = Fixture::Cup; // or Fixture::WorldCup
    double startTime = 0; // of the groups, in milliseconds since 1970
    std::vector<Ref<Season>> groups;
    std::vector<std::vector<int>> rounds; // match ids of each knock-out round drawn so far

    double knockoutTime() const;
    double endTime() const; // a day after the start of the final
    int seed() const; // decides what is random in the cup
    // The rank of the clubs that don't get beyond their group. The winner has rank 0.
    int lastRank() const;

    const Fields& fields() const override;
};

// Holds the cups. Each season of a manager's league has one, except on the lowest levels.
class Cups : public Desk {
public:
    using Desk::Desk;

    // Creates a cup and enters the teams. The first four form the first group, and so on.
    Ref<Cup> create(std::string cupId, const std::vector<int>& teams, int level, double startTime,
        Fixture::Type matchType = Fixture::Cup);
    // Plays what is due, and returns the cup; null when there is none of that id.
    Ref<Cup> current(const std::string& cupId);
    // Returns the cup that the club has entered and not left; null when there is none.
    Ref<Cup> of(int teamId);
    Value describe(Cup& cup);
    // Returns the club's rank, 0 for the winner. Returns nothing while the club can still win, or a group hasn't ended.
    std::optional<int> rankOf(int teamId, Cup& cup) const;

    // Adds to the description of the manager's own club whether it is in a cup, or when the next one starts if that is
    // within a day.
    void addTo(Value& club);
    // Returns when advance() has something to do next: at the start, before each knock-out round, and at the end.
    // INFINITY when the manager's own club has left the cup of the season, or there is none.
    double nextTime() const;
    // Starts the cup of the season for the manager's own club, and pays its prize after the end.
    void advance();
    // Pays the prize of the manager's own club, which is then in no cup.
    void leave(Cup& cup);

    // Returns the prizes of a cup on that level by rank, from 0. The winner also gets a player, who depends on the
    // seed.
    Value rewards(int level, int seed) const;
    // Gives the prize for the rank to the manager's own club, and announces it in a letter of the given type and time.
    void payOut(int rank, int level, int seed, std::string_view letter, double time);

private:
    Rounds roundsOf(Cup& cup) const;
    void advance(Cup& cup);
    // Chooses the clubs that play in the cup of the manager's own club, by groups.
    std::vector<int> invite(int level, int seed) const;
    Ref<Player> prize(int level, int seed) const; // the player for the winner
};

}
