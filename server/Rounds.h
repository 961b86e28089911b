#pragma once

#include "server/Fixtures.h"

namespace server {

// Matches in which who loses is out. A round follows the other day by day.
class Rounds {
public:
    // The ids of its matches are kept in that list, round by round.
    Rounds(Office& office, std::vector<std::vector<int>>& ids, Fixture::Type type, double startTime)
        : _office(office)
        , _ids(ids)
        , _type(type)
        , _startTime(startTime)
    {
    }

    // Neighbours meet.
    void draw(const std::vector<int>& teams);
    // Draws what can be drawn by now. True when there was something.
    bool advance();

    std::vector<Ref<Fixture>> matches(std::size_t round) const;
    // The match of that club; null when it had none.
    Ref<Fixture> matchOf(int teamId, std::size_t round) const;

private:
    Office& _office;
    std::vector<std::vector<int>>& _ids;
    Fixture::Type _type;
    double _startTime;
};

}
