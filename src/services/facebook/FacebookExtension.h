#pragma once

#include "core/Deferred.h"
#include "core/Err.h"
#include "services/Forward.h"

namespace services {

// The system's login and dialogs for the social network. Dialogs that the manager closes reject with "cancelled". This
// base class supports none.
class FacebookExtension : public Object {
public:
    struct Token {
        std::string text;
        double expiry = 0; // milliseconds since 1970; 0 when unknown
        std::string userId;
        std::vector<std::string> permissions;
    };

    virtual bool isSupported() const { return false; }
    // Dispatched when a friend has sent a request.
    Signal<> signalRequested;

    virtual bool isLoggedIn() const { return false; }
    virtual Token token() const { return {}; }
    virtual Promise<> login(std::vector<std::string> /*permissions*/) { return rejectedWith(Err::ABSTRACT); }
    virtual void logout() { }

    // Asks the manager to send a request. The recipients' games receive `data` with it.
    virtual Promise<> showRequest(
        std::vector<std::string> /*recipients*/, std::string /*message*/, std::string /*data*/)
    {
        return rejectedWith(Err::ABSTRACT);
    }

    virtual bool canShare() const { return false; }
    // `ref` is a label for the network's statistics, `people` are ids of friends. Returns the id of the post.
    virtual Promise<std::string> share(std::string /*url*/, std::string /*ref*/, std::vector<std::string> /*people*/)
    {
        return rejectedWith(Err::ABSTRACT);
    }
};

}
