/*
 * Binds the general extension code to one store: it fixes two names and adds no behaviour, so
 * changes to purchasing belong in the base class.
 */
#pragma once

#include "services/payment/PaymentAPIExtension.h"

namespace services {

// See PaymentAPIExtension for the arguments.
class PaymentAPIPlayStore : public PaymentAPIExtension {
public:
    explicit PaymentAPIPlayStore(Ref<BillingExtension> store, std::string googlePlayKey = {}, std::string makerUrl = {})
        : PaymentAPIExtension(std::move(store), "mplay", "mobile_play", std::move(googlePlayKey), std::move(makerUrl))
    {
    }
};

}
