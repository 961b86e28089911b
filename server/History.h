#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

namespace server {

class Office;

// The places that clubs have reached. Those whom nobody plays have risen from the lowest level.
class History {
public:
    enum Competition { League, Tournament };

    explicit History(Office& office)
        : _office(office)
    {
    }

    // In a tournament the place is the number of clubs that were left.
    void add(int teamId, Competition competition, int level, int position, double time);
    Value of(int teamId) const;

private:
    Value rise(int teamId) const;

    Office& _office;
};

}
