#pragma once

#include "services/payment/PaymentAPI.h"
#include "web/JSBridge.h"

namespace web {

// Sells through the games portal whose page is around the game.
class PaymentAPIKongregate : public PaymentAPI {
public:
    explicit PaymentAPIKongregate(Ref<JSBridge> page)
        : _page(std::move(page))
    {
    }

    // Ignores `option`.
    Promise<Ref<Payment>> purchase(const std::string& serverId, const std::string& memberId, const std::string& itemId,
        const std::string& option = {}) override;

protected:
    void construct() override;

private:
    const Ref<JSBridge> _page;
    Ref<Payment> _payment; // of the latest purchase
};

}
