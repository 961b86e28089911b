#pragma once

#include "server/store/Store.h"

namespace server {

// Messages from the server to a member. Each is repeated until his game confirms it.
class Messages {
public:
    Messages(Store& store, std::string_view memberId)
        : _store(store)
        , _memberId(memberId)
    {
    }

    void send(std::string_view type, Value data);
    // Adds the waiting messages to a reply that is a record; does nothing for any other. `fields` are those of the
    // call: its "pid" confirms all messages up to that id, which are removed first.
    void addTo(Value& reply, const Value& fields);

private:
    Store& _store;
    std::string _memberId;
};

}
