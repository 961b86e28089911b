#pragma once

#include "server/store/Store.h"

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

    // Adds a letter. `deliveryTime` is in milliseconds since 1970. At most 50 letters are kept.
    void send(std::string_view type, Value data, double deliveryTime);
    // Removes the letters of a type that are dated `since` or later, also those delivered already.
    void withdraw(std::string_view type, double since);
    int countUnread(double now) const;
    // Returns all letters delivered until `now`, old ones too, and marks them as read in the store.
    Value read(double now);

private:
    Store& _store;
    std::string _teamId;
};

}
