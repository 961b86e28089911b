#pragma once

#include "server/Store.h"

#include <string>

namespace server {

// The letters of a club, from the game and from other managers. A letter dated in the future is delivered at that time.
class Inbox {
public:
    Inbox(Store& store, int teamId)
        : _store(store)
        , _teamId(std::to_string(teamId))
    {
    }

    void send(std::string_view type, Value data, double time);
    int countUnread(double now) const;
    // Returns the letters delivered until `now`, and marks them as read in the store.
    Value read(double now);

private:
    Store& _store;
    std::string _teamId;
};

}
