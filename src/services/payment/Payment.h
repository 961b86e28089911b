#pragma once

#include "core/Fields.h"
#include "services/Forward.h"

namespace services {

// A purchase that was paid for. What the store or the payment server didn't tell stays empty.
class Payment : public Model {
public:
    explicit Payment(std::string creditedMember = {}, std::string gameServer = {}, double credits = 0, double euros = 0,
        std::string provider = {})
        : memberId(std::move(creditedMember))
        , serverId(std::move(gameServer))
        , amount(credits)
        , eurosNET(euros / 2)
        , eurosTTC(euros)
        , type(std::move(provider))
    {
    }

    std::string memberId;
    std::string serverId;
    double date = 0; // milliseconds since 1970; 0 for a payment that this device has credited
    double amount; // of premium currency
    double eurosNET; // the maker's revenue; half of the price as an estimate until the payment server has told it
    double eurosTTC; // price with taxes
    std::string type; // name of the store
    std::string txn; // id of the transaction
    std::string pack;
    std::string abtest; // test group of the member
    Value rawData; // the store's receipt

    double eurosNETCents() const { return eurosNET * 100; }
    // The data that is sent to the analytics.
    Value trackingData() const;

    const Fields& fields() const override;
};

}
