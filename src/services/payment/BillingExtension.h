#pragma once

#include "runtime/Signal.h"
#include "services/Forward.h"

#include <string>
#include <vector>

namespace services {

// The system's store. Every call may throw. Results arrive later as signals.
class BillingExtension : public Object {
public:
    struct Error {
        std::string message;
        std::string code {};
    };
    struct Product {
        std::string id;
        std::string price; // with its currency, as the store shows it
        double priceInCurrency; // the same price as a number, such as 4.99
        std::string currencyCode;
    };
    struct Purchase {
        // Deferred: the purchase waits for somebody's approval.
        enum State { Purchasing, Deferred, Purchased, Failed, Refunded, Restored, Removed, NotAllowed, Cancelled };

        std::string productId;
        State state = Purchased;
        std::string transactionReceipt;
        std::string signedData {}; // signed by the store, if it signs purchases
        std::string signature {};
    };

    virtual bool isSupported() const = 0;

    // Returns false when the setup can't start. The key is the store's public one.
    virtual bool setup(const std::string& publicKey) = 0;
    Signal<> signalReady;
    Signal<Error> signalSetupFailed;

    virtual void getProducts(const std::vector<std::string>& ids) = 0;
    Signal<std::vector<Product>> signalProducts;
    Signal<Error> signalProductsFailed;
    Signal<std::vector<std::string>> signalProductsInvalid; // ids that the store doesn't know

    // Buys one unit of a product. The result comes with signalPurchases or signalPurchaseFailed.
    virtual void purchase(const std::string& productId) = 0;
    // Both report earlier purchases again through signalPurchases: getPendingPurchases() those without a finish(),
    // getHeldPurchases() those without a consume().
    virtual void getPendingPurchases() = 0;
    virtual void getHeldPurchases() = 0;
    Signal<std::vector<Purchase>, std::string> signalPurchases; // in any state; the text tells why one failed
    Signal<Error, std::vector<Purchase>> signalPurchaseFailed; // the purchases may be empty

    // Tells the store that the program is done with this purchase, so that it is no longer pending.
    virtual void finish(const Purchase& purchase) = 0;

    // Uses up a product, so that it can be bought again.
    virtual void consume(const std::string& productId) = 0;
    Signal<> signalConsumed;
    Signal<Error> signalConsumeFailed;
};

}
