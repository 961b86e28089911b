#pragma once

#include "services/payment/PaymentAPI.h"
#include "web/Forward.h"

namespace web {

// Opens the maker's payment page in the browser. The manager has to confirm when he has finished there.
class PaymentAPIPaypal : public PaymentAPI {
public:
    using PaymentAPI::PaymentAPI;

    bool confirmContinue() const override { return true; }
    // Completes with an empty payment as soon as the page is opened, before anything is paid.
    Promise<Ref<Payment>> purchase(const std::string& serverId, const std::string& memberId, const std::string& itemId,
        const std::string& option = {}) override;
};

}
