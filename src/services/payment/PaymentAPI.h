#pragma once

#include "core/LocalData.h"
#include "services/ExternalBaseAPI.h"
#include "services/payment/Payment.h"
#include "services/payment/PaymentItem.h"

#include <map>

namespace services {

// Buys premium currency. By itself it knows the configured items and their prices, and refuses to buy.
class PaymentAPI : public ExternalBaseAPI {
public:
    using Items = std::vector<Ref<PaymentItem>>;

    // It is paid, and will be credited.
    static constexpr auto UNCONFIRMED = "payment.unconfirmed";
    // Somebody else has to approve it first.
    static constexpr auto DEFERRED = "payment.deferred";

    // The maker's web site checks payments, unless another address is set.
    explicit PaymentAPI(std::string makerUrl = {});

    // Credits a purchase at once and lets the server check it later.
    bool acceptLocalPayment = false;
    // After a purchase the manager has to say that he finished on an outside page.
    virtual bool confirmContinue() const { return false; }

    // A confirmed payment that no running purchase waited for.
    Signal<Ref<Payment>> signalPaymentReceived { life() };
    // Every payment that the server confirmed.
    Signal<Ref<Payment>> signalPaymentVerified { life() };

    // Where receipts are verified.
    void setPaymentUrl(std::string url);
    const std::string& paymentUrl() const { return _urlPayment; }
    // The name of the store for the payment server.
    const std::string& provider() const { return _provider; }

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

    // Without a store nobody can buy what is configured.
    virtual bool hasStore() const { return true; }
    // Purchases happen outside the game, which then neither looks up items nor sells them.
    virtual bool isExternal() const { return false; }
    virtual Promise<> openExternal(
        const std::string& serverId = {}, const std::string& memberId = {}, const std::string& credits = {});

    // Offers for this device and this time that were not bought here yet.
    void setPacks(const Value& json);
    const Items& packs() const { return _packs; }
    Promise<Items> getPacks() { return getItems(_packs); }
    // Each is sold once.
    Promise<> purchasePack(std::string serverId, std::string memberId, std::string packId);

    // The other bonus of the items counts.
    void setHH(bool hh) { _hh = hh; }
    bool hhAvailable() const { return _hh; }

protected:
    // A purchase whose end somebody waits for; there is one at most.
    using Waiting = std::optional<Deferred<Ref<Payment>>>;

    void construct() override;
    void onDispose() override;

    // Asks the store about products.
    virtual Promise<Items> loadItems(Items items);

    Promise<Ref<Payment>> startWaiting();
    // It is for the caller to settle then.
    Waiting endWaiting() { return std::exchange(_purchaseDeferred, std::nullopt); }
    void rejectWaiting(const Failure& failure);

    const std::string& makerUrl() const { return _makerUrl; }

    std::string _provider;

private:
    bool offers(const PaymentItem& pack) const;
    Promise<> buyPack(std::string serverId, std::string memberId, std::string packId);

    const std::string _makerUrl;
    std::string _urlPayment;
    Items _items;
    Items _packs;
    std::map<std::string, Ref<PaymentItem>> _iaps; // what the store said, by id
    bool _hh = false;
    Ref<LocalData> _sharedPacks; // those bought on this device
    Waiting _purchaseDeferred;
};

}
