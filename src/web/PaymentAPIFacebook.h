#pragma once

#include "services/payment/PaymentAPI.h"
#include "web/JSBridge.h"

namespace web {

// Sells through the social network whose page is around the game.
class PaymentAPIFacebook : public PaymentAPI {
public:
    explicit PaymentAPIFacebook(Ref<JSBridge> page)
        : _page(std::move(page))
    {
    }

    // `option` is the name of the member's pack that the item pays for, if any.
    Promise<Ref<Payment>> purchase(const std::string& serverId, const std::string& memberId, const std::string& itemId,
        const std::string& option = {}) override;

protected:
    void construct() override;

private:
    void purchaseSuccessCallback(const Value& payment);
    void purchaseErrorCallback(const Value& error);

    const Ref<JSBridge> _page;
};

}
