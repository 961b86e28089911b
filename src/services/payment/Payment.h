#pragma once

#include "core/Fields.h"
#include "services/Forward.h"

namespace services {

// A purchase as the payment server confirms it.
class Payment : public Model {
public:
    std::string memberId;
    std::string serverId;
    double date = 0;
    double amount = 0; // of the premium currency
    double eurosNET = 0;
    double eurosTTC = 0; // with taxes
    std::string type;
    std::string txn;
    std::string pack;
    std::string abtest;
    Value rawData; // the store's receipt

    double eurosNETCents() const { return eurosNET * 100; }
    // What the analytics get.
    Value trackingData() const;

    const Fields& fields() const override;
};

}
