/*
 * Sells through a BillingExtension and passes the receipts on to PaymentAPIMobile, which has them
 * verified and credited. construct() subscribes to the store's purchases, starts the setup and
 * then asks for those still pending. purchase() only places the order; its outcome arrives in one
 * of the two handlers, which match it with the waiting purchase through _awaited. A paid purchase
 * is saved, sent to verification and only then finished. Questions with a single answer, such as
 * setup, products and consumption, go through report(), which turns a pair of signals into a
 * promise.
 */
#include "services/payment/PaymentAPIExtension.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/Promises.h"

#include <algorithm>

namespace services {

// Limit for the store's setup, for its list of products, and for each item that is used up.
constexpr Millis LIMIT = 10s;

// Calls `ask` and waits for the store to signal success or failure, or for the limit, if there is one.
template <class... Result>
static Promise<Result...> report(
    Signal<Result...>& done, Signal<BillingExtension::Error>& failed, const Fn<void()>& ask, Millis limit = 0ms)
{
    const Deferred<Result...> reported;
    // Holds both listeners and the timer. It is shared with the callback below, which ends it once
    // the promise is settled, so that later signals don't reach this request.
    const auto listening = std::make_shared<Scope>();
    done.listen(*listening, [reported](const Result&... result) { reported.resolve(result...); });
    failed.listen(*listening, [reported](const BillingExtension::Error& error) {
        log<PaymentAPIExtension>().error("the store says:", error.code, error.message);
        reported.reject(error.message);
    });
    // A limit of 0 sets no timer. The setup uses this, and loadItems() limits its own wait for it.
    if (limit > 0ms)
        Loop::current().after(*listening, limit, [reported] { reported.reject(Err::PAYMENT_ITEMS_TIMEOUT); });
    // Asks only after the listeners are in place, or an answer given during the call would be
    // missed.
    try {
        ask();
    } catch (...) {
        const auto failure = Failure::caught();
        log<PaymentAPIExtension>().error("the store fails:", failure);
        // Only the code: an exception that nobody handles would start the game anew.
        reported.reject(failure.code());
    }
    return reported.promise().always([listening] { listening->end(); });
}

PaymentAPIExtension::PaymentAPIExtension(Ref<BillingExtension> store, std::string provider, std::string fullProvider,
    std::string googlePlayKey, std::string makerUrl)
    : PaymentAPIMobile(std::move(provider), std::move(fullProvider), std::move(makerUrl))
    , _store(std::move(store))
    , _googlePlayKey(std::move(googlePlayKey))
{
}

void PaymentAPIExtension::construct()
{
    PaymentAPIMobile::construct();
    if (!_store->isSupported()) {
        log<PaymentAPIExtension>().info("setup: billing is not supported");
        return;
    }
    // Subscribed before the setup starts, so that no early report of a purchase is lost.
    _store->signalPurchases.listen(life(), [this](const Purchases& purchases, const std::string& message) {
        purchases_updatedHandler(purchases, message);
    });
    _store->signalPurchaseFailed.listen(
        life(), [this](const BillingExtension::Error& error, const Purchases& purchases) {
            purchase_failedHandler(error, purchases);
        });
    _store->signalProductsInvalid.listen(life(), [](const std::vector<std::string>& ids) {
        log<PaymentAPIExtension>().warn("loadItems: unknown to the store", ids);
    });
    _initPromise = report(_store->signalReady, _store->signalSetupFailed, [this] {
        if (!_store->setup(_googlePlayKey))
            throw Failure("The store refuses.");
    });
    // Brings back purchases that were paid but not finished in an earlier run. Before the log-in
    // their receipts are only saved; checkTransactions() verifies them once the member is known.
    _initPromise->then(life(), [this] {
        attempt(log<PaymentAPIExtension>(), "getPendingPurchases:", [this] { _store->getPendingPurchases(); });
    });
    // Runs after success and failure alike; from then on loadItems() no longer waits.
    _initPromise->always(life(), [this] { _initPromise.reset(); });
}

Promise<PaymentAPI::Items> PaymentAPIExtension::loadItems(Items items)
{
    log<PaymentAPIExtension>().info("loadItems:", items.size());
    // Stands outside the try: if the setup fails or takes over 10 seconds, the whole load rejects,
    // and getItems() caches nothing and asks again next time.
    if (_initPromise)
        co_await timeout(*_initPromise, LIMIT);
    try {
        co_return co_await loadProducts(items);
    } catch (const Failure& failure) {
        log<PaymentAPIExtension>().error("loadItems: failed", failure);
    }
    co_return items;
}

// Returns only the items that the store knows.
Promise<PaymentAPI::Items> PaymentAPIExtension::loadProducts(Items items)
{
    std::vector<std::string> ids;
    for (const auto& item : items)
        ids.push_back(item->id);
    // The lambda may refer to the local ids, because report() calls it before it returns.
    const auto products = co_await report(
        _store->signalProducts, _store->signalProductsFailed, [&] { _store->getProducts(ids); }, LIMIT);
    Items known;
    for (const auto& item : items) {
        const auto product = std::ranges::find(products, item->id, &BillingExtension::Product::id);
        // Left out of the result, so that getItems() doesn't cache the item and asks for it again.
        if (product == products.end())
            continue;
        item->loadedByStore = true;
        item->price = product->price;
        item->priceInCurrency = product->priceInCurrency;
        item->priceCurrencyCode = product->currencyCode;
        known.push_back(item);
    }
    std::ranges::stable_sort(known, {}, &PaymentItem::quantity);
    co_return known;
}

Promise<> PaymentAPIExtension::checkPurchaseAllowed(const Ref<PaymentItem>& item)
{
    // loadProducts() sets this on clones, and getItems() copies it. An item that never went
    // through getItems() is therefore refused.
    if (item->loadedByStore)
        return resolvedWith();
    log<PaymentAPIExtension>().warn("checkPurchaseAllowed: not loaded", item->id);
    return rejectedWith(Err::PAYMENT_ITEM_NOT_LOADED);
}

Promise<Ref<Payment>> PaymentAPIExtension::purchase(
    const std::string& serverId, const std::string& memberId, const std::string& itemId, const std::string& option)
{
    log<PaymentAPIExtension>().info("purchase:", itemId, option);
    const auto payment = startWaiting();
    _awaited = itemId;
    // Must come before the search and saveOrder(): the first compares stored orders with this
    // member, the second writes the member into the new order.
    setMember(serverId, memberId);
    // A stored receipt for the same item, option and member is already paid. It is verified again
    // on behalf of this purchase, so that the player isn't charged twice.
    if (const Value paid = findUncredited(itemId, option)) {
        verifTransaction(paid, takeWaiting());
        return payment;
    }
    // Saved before the store is asked, so that the receipt finds its member and option even if the
    // game is restarted in between.
    saveOrder(itemId, option);
    try {
        _store->purchase(itemId);
    } catch (...) {
        const auto failure = Failure::caught();
        log<PaymentAPIExtension>().error("purchase: failed", failure);
        // Callers get the error through the returned promise, not as an exception.
        rejectWaiting(failure);
    }
    return payment;
}

void PaymentAPIExtension::purchases_updatedHandler(const Purchases& purchases, const std::string& message)
{
    using enum BillingExtension::Purchase::State;
    for (const auto& purchase : purchases) {
        log<PaymentAPIExtension>().info("purchase:", purchase.productId, int(purchase.state), message);
        if (purchase.state == Purchasing)
            continue;
        // Without a name, it can only be the one that the player waits for.
        const bool isAwaited = purchase.productId.empty() || purchase.productId == _awaited;
        // Not finished, as it may still be approved. Nobody waits by then, so the payment is
        // announced by signalPaymentReceived.
        if (purchase.state == Deferred) {
            if (isAwaited)
                rejectWaiting(DEFERRED);
            continue;
        }
        if (purchase.state == Purchased) {
            storeAndVerify(purchase);
            continue;
        }
        // The states left here, such as Failed, Refunded or Cancelled, are closed without a
        // credit.
        finish(purchase);
        if (isAwaited)
            rejectWaiting(purchase.state == Cancelled ? Err::CANCELLED : message);
    }
}

void PaymentAPIExtension::storeAndVerify(const BillingExtension::Purchase& purchase)
{
    auto receipt = Value::record({ { "orderId", purchase.transactionReceipt }, { "itemId", purchase.productId } });
    // Both fields are set only if present, because bodyOf() sends the signed form when it finds
    // the two, and otherwise the orderId as the receipt.
    if (!purchase.signedData.empty())
        receipt.set("jsonData", purchase.signedData);
    if (!purchase.signature.empty())
        receipt.set("signature", purchase.signature);
    // Has to precede verifTransaction(), which looks up the saved record by its orderId.
    const bool isStored = saveReceipt(receipt);
    // A receipt saved earlier for another member keeps that member's order, and must not settle
    // the current member's purchase of the same product.
    const bool isAwaited = purchase.productId == _awaited && !isForeign(receipt);
    verifTransaction(receipt, isAwaited ? takeWaiting() : Waiting());
    // If the receipt wasn't stored, the purchase stays unfinished, so that the store reports it again.
    if (isStored)
        finish(purchase);
}

void PaymentAPIExtension::finish(const BillingExtension::Purchase& purchase)
{
    attempt(log<PaymentAPIExtension>(), "finish:", [&] { _store->finish(purchase); });
}

void PaymentAPIExtension::purchase_failedHandler(const BillingExtension::Error& error, const Purchases& purchases)
{
    constexpr auto ALREADY_OWNED = "7", CANCELLED = "-1005", CLOSED = "1";
    log<PaymentAPIExtension>().error("purchase: failed", error.code, error.message);
    if (!purchases.empty())
        finish(purchases.front());
    // The store still holds an unconsumed unit. Its report leads to storeAndVerify(), and
    // consuming it after the credit lets the product be bought again.
    if (error.code == ALREADY_OWNED)
        attempt(log<PaymentAPIExtension>(), "getHeldPurchases:", [this] { _store->getHeldPurchases(); });
    // Code "1" counts as cancelled only without a message; with one, the message becomes the
    // reason of the failure.
    const bool isCancelled = error.code == CANCELLED || (error.code == CLOSED && error.message.empty());
    rejectWaiting(isCancelled ? Err::CANCELLED : error.message);
}

void PaymentAPIExtension::consumeItem(const std::string& itemId)
{
    // One at a time, because signalConsumed doesn't name the product: two requests at once would
    // both take the first answer as theirs.
    _consumePromise = _consumePromise.after(life(), [this, itemId] { return chainConsumeItem(itemId); });
}

Promise<> PaymentAPIExtension::chainConsumeItem(std::string itemId)
{
    log<PaymentAPIExtension>().info("consumeItem:", itemId);
    if (itemId.empty())
        return rejectedWith(Err::CANCELLED);
    // The limit keeps a store that never answers from blocking the queue for longer than 10
    // seconds per item.
    return report(_store->signalConsumed, _store->signalConsumeFailed, [&] { _store->consume(itemId); }, LIMIT);
}

}
