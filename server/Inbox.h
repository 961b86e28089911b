#pragma once

#include "server/Store.h"

#include <string>

namespace server {

// The letters of a club: what has happened to it, and what others write. One with a later time comes then.
class Inbox {
public:
    Inbox(Store& store, int teamId)
        : _store(store)
        , _teamId(std::to_string(teamId))
    {
    }

    void send(std::string_view type, Value data, double time);
    int countUnread(double now) const;
    // As they were before: from now on they are read.
    Value read(double now);

private:
    Store& _store;
    std::string _teamId;
};

}
