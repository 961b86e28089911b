#pragma once

#include "server/Store.h"

namespace server {

// What the server has to say to a member. It waits until his game tells that it has come.
class Messages {
public:
    Messages(Store& store, std::string_view memberId)
        : _store(store)
        , _memberId(memberId)
    {
    }

    void send(std::string_view type, Value data);
    // Adds them to a reply, and forgets those up to the number in the call.
    void ride(Value& reply, const Value& fields);

private:
    Store& _store;
    std::string _memberId;
};

}
