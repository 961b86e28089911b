#pragma once

#include "services/ExternalBaseAPI.h"
#include "services/payment/Payment.h"
#include "services/payment/PaymentItem.h"

#include <map>

namespace services {

// Buys premium currency. By itself it knows the configured items and their prices, and refuses to buy.
class PaymentAPI : public ExternalBaseAPI {
public:
    using Items = std::vector<Ref<PaymentItem>>;

    // After a purchase the player has to say that he finished on an outside page.
    virtual bool confirmContinue() const { return false; }

    // A confirmed payment that no running purchase waited for.
    Signal<Ref<Payment>> signalPaymentReceived;
    // Every payment that the server confirmed.
    Signal<Ref<Payment>> signalPaymentVerified;

    // Where receipts are verified.
    void setPaymentUrl(std::string url);
    const std::string& paymentUrl() const { return _urlPayment; }

    // The configured ones.
    void setItems(const Value& json);
    const Items& items() const { return _items; }
    // Sold out: a unique item that was bought.
    void removeItem(const std::string& id);

    // With what the store says about them, by quantity. Never fails.
    Promise<Items> getItems(Items items);
    // Null when there is none.
    Promise<Ref<PaymentItem>> getItemByProductId(const std::string& productId, const Items& list);
    Promise<Ref<PaymentItem>> getItemByPrice(const std::string& price, const Items& list);

    virtual Promise<> checkPurchaseAllowed(const Ref<PaymentItem>& item);
    virtual Promise<Ref<Payment>> purchase(const std::string& serverId, const std::string& memberId,
        const std::string& itemId, const std::string& option = {});
    // Verifies again what the server did not confirm so far.
    virtual void checkTransactions(const std::string& /*serverId*/, const std::string& /*memberId*/) { }

protected:
    void onDispose() override;
    // Asks the store about products.
    virtual Promise<Items> loadItems(Items items);

private:
    std::string _urlPayment;
    Items _items;
    std::map<std::string, Ref<PaymentItem>> _iaps; // what the store said, by id
};

}
