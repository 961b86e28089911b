#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// A provider of offers that earn premium currency.
class OfferWallService : public ExternalBaseService<OfferWallAPI> {
public:
    explicit OfferWallService(std::string name, std::string title = {})
        : ExternalBaseService(std::move(name))
        , _title(std::move(title))
    {
    }

    const std::string& title() const { return _title.empty() ? name() : _title; }

    // Returns true when the offers were opened. `userId` is the server's id, "-" and the member's id.
    virtual bool open(const std::string& /*userId*/) { return false; }

    // Dispatched when an offer has credited the manager on the server.
    Signal<> signalUpdateRequired;

private:
    std::string _title;
};

}
