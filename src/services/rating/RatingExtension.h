#pragma once

#include "core/Deferred.h"
#include "services/rating/RatingAPI.h"

namespace services {

// The store's own way to ask for a rating. This base class supports none.
class RatingExtension : public Object {
public:
    virtual bool isSupported() const { return false; }
    // Called once while the program runs, before all other functions. The store must not ask for ratings on its own.
    virtual void setUp(const std::string& /*appId*/, const std::string& /*platform*/) { }
    // Called each time the program is opened, also while it is running.
    virtual void launched() { }

    // True when the store has its own review window, which reports no result.
    virtual bool canReview() const { return false; }
    virtual void requestReview() { }
    // Returns one of RatingAPI's choices; "later" when the manager closes the window.
    virtual Promise<std::string> ask(const RatingAPI::Texts& /*texts*/)
    {
        return resolvedWith(std::string(RatingAPI::CHOICE_LATER));
    }
};

}
