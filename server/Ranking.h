#pragma once

#include "server/Forward.h"

#include <optional>
#include <vector>

namespace server {

// The places of all clubs by the number of their fans, from 1. Each club has its own.
class Ranking {
public:
    explicit Ranking(Store& store)
        : _store(store)
    {
    }

    int placeOf(int teamId, int fans) const;
    std::vector<int> best(std::size_t count) const;
    // Of those that nobody plays.
    static int clubAt(int place);

    // The fans that it has now.
    void keep(const Club& club) const;

private:
    const std::vector<int>& played() const;

    Store& _store;
    mutable std::optional<std::vector<int>> _played; // their fans, by their ids
};

}
