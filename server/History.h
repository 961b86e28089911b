#pragma once

#include "runtime/Value.h"
#include "server/Desk.h"

namespace server {

// The places that clubs have reached. Those whom nobody plays have risen from the lowest level.
class History : public Desk {
public:
    enum Competition { League, Tournament };

    using Desk::Desk;

    // In a tournament the place is the number of clubs that were left.
    void add(int teamId, Competition competition, int level, int position, double time);
    Value of(int teamId) const;

private:
    Value rise(int teamId) const;
};

}
