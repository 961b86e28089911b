#pragma once

#include "server/competition/Fixtures.h"

namespace server {

// The knock-out rounds of a tournament or a cup, one a day.
class Rounds {
public:
    // `ids` has the match ids of each round, and receives those of new rounds. `startTime` is that of the first round.
    Rounds(Office& office, std::vector<std::vector<int>>& ids, Fixture::Type type, double startTime)
        : _office(office)
        , _ids(ids)
        , _type(type)
        , _startTime(startTime)
    {
    }

    // Arranges the next round, between neighbours in the list.
    void draw(const std::vector<int>& teams);
    // Draws the rounds for which all winners are known. Returns true when there was one.
    bool advance();

    std::vector<Ref<Fixture>> matches(std::size_t round) const;
    // Returns null when the club had no match in that round.
    Ref<Fixture> matchOf(int teamId, std::size_t round) const;

private:
    Office& _office;
    std::vector<std::vector<int>>& _ids;
    Fixture::Type _type;
    double _startTime;
};

}
