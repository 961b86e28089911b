#pragma once

#include "server/Forward.h"

#include <optional>
#include <vector>

namespace server {

// Ranks all clubs by their number of fans, from place 1. No two clubs share a place.
class Ranking {
public:
    explicit Ranking(Store& store)
        : _store(store)
    {
    }

    // Returns the place of the club if it has this number of fans.
    int placeOf(int teamId, int fans) const;
    // Returns the ids of the clubs on the first places.
    std::vector<int> best(std::size_t count) const;
    // Returns the id of the club at that place among those that nobody plays.
    static int clubAt(int place);

    // Saves the present number of fans of a club, if somebody plays it.
    void save(const Club& club) const;

private:
    const std::vector<int>& played() const;

    Store& _store;
    // Number of fans of each club that somebody plays, ordered by id; -1 if unknown. No list until it is needed.
    mutable std::optional<std::vector<int>> _played;
};

}
