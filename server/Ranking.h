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

    int placeOf(int teamId, int fans) const;
    std::vector<int> best(std::size_t count) const;
    // Returns the club at that place among those that nobody plays.
    static int clubAt(int place);

    // Saves the present number of fans.
    void save(const Club& club) const;

private:
    const std::vector<int>& played() const;

    Store& _store;
    mutable std::optional<std::vector<int>> _played; // number of fans of each club that somebody plays, ordered by id
};

}
