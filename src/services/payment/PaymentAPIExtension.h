#pragma once

#include "services/payment/BillingExtension.h"
#include "services/payment/PaymentAPIMobile.h"

namespace services {

// Buys in the store of the device. Everything sold is used up as soon as the server has credited it.
class PaymentAPIExtension : public PaymentAPIMobile {
public:
    // The key is the store's public one.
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
    void purchases_updatedHandler(const Purchases& purchases, const std::string& message);
    void purchase_failedHandler(const BillingExtension::Error& error, const Purchases& purchases);
    void receive(const BillingExtension::Purchase& purchase);
    void finish(const BillingExtension::Purchase& purchase);
    Promise<> chainConsumeItem(std::string itemId);

    const Ref<BillingExtension> _store;
    const std::string _googlePlayKey;
    std::optional<Promise<>> _initPromise; // while the store is set up
    Promise<> _consumePromise = resolvedWith(); // the last one in the queue
};

}
