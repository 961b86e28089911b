#pragma once

#include "runtime/Signal.h"
#include "services/Forward.h"

#include <string>
#include <vector>

namespace services {

// The store as the system offers it. Every call may throw; what comes of it is reported later.
class BillingExtension : public Object {
public:
    struct Error {
        std::string message;
        std::string code {};
    };
    struct Product {
        std::string id;
        std::string price; // as it is shown
        double priceInCurrency;
        std::string currencyCode;
    };
    struct Purchase {
        enum State { Purchasing, Deferred, Purchased, Failed, Refunded, Restored, Removed, NotAllowed, Cancelled };

        std::string productId;
        State state = Purchased;
        std::string transactionReceipt;
        std::string signedData {}; // with its signature, where the store signs
        std::string signature {};
    };

    virtual bool isSupported() const = 0;

    // False when it doesn't even start. The key is the store's public one.
    virtual bool setup(const std::string& publicKey) = 0;
    Signal<> signalReady;
    Signal<Error> signalSetupFailed;

    virtual void getProducts(const std::vector<std::string>& ids) = 0;
    Signal<std::vector<Product>> signalProducts;
    Signal<Error> signalProductsFailed;

    // One unit of it.
    virtual void purchase(const std::string& productId) = 0;
    // What is not finished, and what is not consumed: reported like new purchases.
    virtual void getPendingPurchases() = 0;
    virtual void getHeldPurchases() = 0;
    Signal<std::vector<Purchase>, std::string> signalPurchases; // with a message
    Signal<Error, std::vector<Purchase>> signalPurchaseFailed;

    // The store need not report it again.
    virtual void finish(const Purchase& purchase) = 0;

    // It can be bought again then.
    virtual void consume(const std::string& productId) = 0;
    Signal<> signalConsumed;
    Signal<Error> signalConsumeFailed;
};

}
