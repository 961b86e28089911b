#pragma once

#include "services/payment/BillingExtension.h"
#include "services/payment/PaymentAPIMobile.h"

namespace services {

// Sells items through the device's store. Each item is consumed as soon as it is credited or given up.
class PaymentAPIExtension : public PaymentAPIMobile {
public:
    // `provider` names the store to the payment server, `fullProvider` in payments credited on this device.
    // googlePlayKey is the store's public key. `makerUrl` is the web site that verifies payments.
    PaymentAPIExtension(Ref<BillingExtension> store, std::string provider, std::string fullProvider,
        std::string googlePlayKey = {}, std::string makerUrl = {});

    bool hasStore() const override { return _store->isSupported(); }
    Promise<> checkPurchaseAllowed(const Ref<PaymentItem>& item) override;
    Promise<Ref<Payment>> purchase(const std::string& serverId, const std::string& memberId, const std::string& itemId,
        const std::string& option = {}) override;

protected:
    void construct() override;
    Promise<Items> loadItems(Items items) override;
    void consumeItem(const std::string& itemId) override;

private:
    using Purchases = std::vector<BillingExtension::Purchase>;

    Promise<Items> loadProducts(Items items);
    void purchases_updatedHandler(const Purchases& purchases, const std::string& message); // message: why one failed
    void purchase_failedHandler(const BillingExtension::Error& error, const Purchases& purchases);
    void storeAndVerify(const BillingExtension::Purchase& purchase);
    void finish(const BillingExtension::Purchase& purchase); // so that the store stops reporting it
    Promise<> chainConsumeItem(std::string itemId);

    const Ref<BillingExtension> _store;
    const std::string _googlePlayKey;
    std::optional<Promise<>> _initPromise; // present while the store is being set up
    Promise<> _consumePromise = resolvedWith(); // completes with the last item in the queue
    std::string _awaited; // the item that was ordered last; the store also reports on others, such as a refund
};

}
