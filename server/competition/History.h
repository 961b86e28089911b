#pragma once

#include "runtime/Value.h"
#include "server/office/Desk.h"

namespace server {

// The final places of clubs in past competitions. For clubs that nobody plays, a rise from the lowest level is made up.
class History : public Desk {
public:
    enum Competition { League, Tournament };

    using Desk::Desk;

    // `position` is the place in the league. In a tournament it is the number of matches in the round that the club has
    // won: 1 for the final.
    void add(int teamId, Competition competition, int level, int position, double time);
    Value of(int teamId) const; // oldest first

private:
    Value rise(int teamId) const; // the made-up places
};

}
