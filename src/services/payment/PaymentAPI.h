#pragma once

#include "core/LocalData.h"
#include "services/ExternalBaseAPI.h"
#include "services/payment/Payment.h"
#include "services/payment/PaymentItem.h"

#include <map>

namespace services {

// Sells premium currency. This base class knows the configured items and their prices, but refuses every purchase.
class PaymentAPI : public ExternalBaseAPI {
public:
    using Items = std::vector<Ref<PaymentItem>>;

    // Failure of a purchase that is paid, but that the payment server hasn't confirmed yet. The server is asked again
    // later.
    static constexpr auto UNCONFIRMED = "payment.unconfirmed";
    // Failure of a purchase that somebody else, such as a parent, has to approve first.
    static constexpr auto DEFERRED = "payment.deferred";

    // Payments are verified on the maker's web site, unless setPaymentUrl() sets another address.
    explicit PaymentAPI(std::string makerUrl = {});

    // True to credit purchases at once and let the server verify them later. Packs always wait for the server.
    bool acceptLocalPayment = false;
    // True when the manager has to confirm that the purchase on an outside page is finished.
    virtual bool confirmContinue() const { return false; }

    // Dispatched when a payment is credited that no running purchase waits for. With acceptLocalPayment, the server may
    // not have confirmed it yet. Only rawData is sure to be set.
    Signal<Ref<Payment>> signalPaymentReceived { life() };
    // Dispatched when the server confirms a payment and sends its data, whether a purchase waits for it or not. Not
    // dispatched if that answer gets lost.
    Signal<Ref<Payment>> signalPaymentVerified { life() };

    // Sets the address that verifies receipts.
    void setPaymentUrl(std::string url);
    const std::string& paymentUrl() const { return _urlPayment; }
    // Name of the store in requests to the payment server.
    const std::string& provider() const { return _provider; }

    // Sets the items from the configuration.
    void setItems(const Value& json);
    const Items& items() const { return _items; }
    // Removes an item that can't be bought again.
    void removeItem(const std::string& id);

    // Writes the store's prices into these items, and returns them sorted by quantity. Never fails: items that the
    // store doesn't know stay as they are.
    Promise<Items> getItems(Items items);
    // Both return null when no item in the list fits, and reject if isExternal().
    Promise<Ref<PaymentItem>> getItemByProductId(const std::string& productId, const Items& list);
    // `price` is the part of the item's id that tells the price, such as "4.99". Never returns a special item.
    Promise<Ref<PaymentItem>> getItemByPrice(const std::string& price, const Items& list);

    // Rejects when the store doesn't sell the item, or when getItems() hasn't looked it up.
    virtual Promise<> checkPurchaseAllowed(const Ref<PaymentItem>& item);
    // Buys an item. `option` is the name of the member's pack that the item pays for, if any.
    virtual Promise<Ref<Payment>> purchase(const std::string& serverId, const std::string& memberId,
        const std::string& itemId, const std::string& option = {});
    // Verifies the receipts again that the server has not confirmed yet.
    virtual void checkTransactions(const std::string& /*serverId*/, const std::string& /*memberId*/) { }

    // False when there is no store to buy the configured items in.
    virtual bool hasStore() const { return true; }
    // True when purchases happen outside the game, which then neither looks up items nor sells them.
    virtual bool isExternal() const { return false; }
    // Opens the place outside the game where purchases happen, and completes when the manager returns.
    virtual Promise<> openExternal(
        const std::string& serverId, const std::string& memberId, const std::string& currencyName);

    // Sets the packs that the store sells as items of their own. Keeps only those that are on sale now, for this
    // device, and not yet bought on it. The packs of a Member are other ones: purchase() buys them, given their name as
    // `option`.
    void setPacks(const Value& json);
    const Items& packs() const { return _packs; }
    Promise<Items> getPacks() { return getItems(_packs); }
    // Buys one of packs(), which can be bought only once.
    Promise<> purchasePack(std::string serverId, std::string memberId, std::string packId);

    // While set, items give `bonusHH` in place of `bonus`.
    void setHH(bool hh) { _hh = hh; }
    bool hhAvailable() const { return _hh; }

protected:
    // The purchase that somebody waits for; there is one at most.
    using Waiting = std::optional<Deferred<Ref<Payment>>>;

    void construct() override;
    void onDispose() override;

    // Loads the store's data about the items.
    virtual Promise<Items> loadItems(Items items);

    // Cancels the purchase that is waited for, and returns the promise of a new one.
    Promise<Ref<Payment>> startWaiting();
    // Removes and returns the purchase that is waited for; the caller must resolve or reject it.
    Waiting takeWaiting() { return std::exchange(_purchaseDeferred, std::nullopt); }
    void rejectWaiting(const Failure& failure);

    const std::string& makerUrl() const { return _makerUrl; }

    std::string _provider;

private:
    bool offers(const PaymentItem& pack) const;
    // Does the work of purchasePack(), which turns acceptLocalPayment off meanwhile.
    Promise<> buyPack(std::string serverId, std::string memberId, std::string packId);

    const std::string _makerUrl;
    std::string _urlPayment;
    Items _items;
    Items _packs;
    std::map<std::string, Ref<PaymentItem>> _iaps; // items with the store's data, by id
    bool _hh = false;
    Ref<LocalData> _sharedPacks; // ids of the packs bought on this device
    Waiting _purchaseDeferred;
};

}
