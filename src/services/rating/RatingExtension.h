#pragma once

#include "core/Deferred.h"
#include "services/rating/RatingAPI.h"

namespace services {

// The store's own way to ask for a rating, as the system offers it. By itself there is none.
class RatingExtension : public Object {
public:
    virtual bool isSupported() const { return false; }
    // Once in the life of the program. It never asks of its own accord.
    virtual void setUp(const std::string& /*appId*/, const std::string& /*platform*/) { }
    virtual void launched() { }

    // The store shows a window of its own, and tells nothing of it.
    virtual bool canReview() const { return false; }
    virtual void requestReview() { }
    // Gives one of the choices: "later" when the manager closes it.
    virtual Promise<std::string> ask(const RatingAPI::Texts& /*texts*/)
    {
        return resolvedWith(std::string(RatingAPI::CHOICE_LATER));
    }
};

}
