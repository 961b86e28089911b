#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// A page of offers that earn premium currency.
class OfferWallService : public ExternalBaseService<OfferWallAPI> {
public:
    explicit OfferWallService(std::string name, std::string title = {})
        : ExternalBaseService(std::move(name))
        , _title(std::move(title))
    {
    }

    const std::string& title() const { return _title.empty() ? name() : _title; }

    // Whether it opened.
    virtual bool open(const std::string& /*userId*/) { return false; }

    // The manager earned something that the server knows.
    Signal<> signalUpdateRequired;

private:
    std::string _title;
};

}
