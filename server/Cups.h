#pragma once

#include "server/League.h"
#include "server/Rounds.h"

#include <optional>

namespace server {

// A cup: the best two of each group go on to rounds in which who loses is out.
struct Cup : Model {
    std::string cupId;
    int level = 1;
    int matchType = Fixture::Cup;
    double startTime = 0;
    std::vector<Ref<Season>> groups;
    std::vector<std::vector<int>> rounds; // of ids of matches

    double knockoutTime() const;
    double endTime() const;
    int seed() const; // of what luck decides
    // Of who has not left his group. The winner's is 0.
    int lastRank() const;

    const Fields& fields() const override;
};

// The cups of the clubs. In each season of the league there is one, above the lowest level.
class Cups : public Desk {
public:
    using Desk::Desk;

    // Neighbours in the list are in the same group.
    Ref<Cup> open(std::string cupId, const std::vector<int>& teams, int level, double startTime,
        Fixture::Type matchType = Fixture::Cup);
    // Null when there is none.
    Ref<Cup> find(const std::string& cupId);
    // That the club plays now.
    Ref<Cup> of(int teamId);
    Value describe(Cup& cup);
    // None while the club can still win.
    std::optional<int> rankOf(int teamId, Cup& cup) const;

    // Tells whether the manager's own club is in a cup, or when one starts.
    void addTo(Value& club);
    // Lets the manager's own club take part, and gives it what it has won.
    void settle();
    void leave(Cup& cup);

    // Of a cup on that level, by rank from 0. The winner gets a player, too: another one for each seed.
    Value rewards(int level, int seed) const;
    // Gives the manager's own club what it has won, and tells it by such a letter.
    void reward(int rank, int level, int seed, std::string_view letter, double time);

private:
    Rounds roundsOf(Cup& cup) const;
    void advance(Cup& cup);
    std::vector<int> invite(int level, int seed) const;
    Ref<Player> prize(int level, int seed) const;
};

}
