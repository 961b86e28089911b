/*
 * Keeps the configured items and packs, fills in the store's prices, and wraps the sale of a pack
 * around purchase(), which a subclass has to provide. Lookups pass through getItems(), which asks
 * loadItems() only for ids that _iaps lacks and then copies the cached data into the caller's
 * items. One purchase at most waits in _purchaseDeferred: startWaiting() fills it, and
 * takeWaiting() empties it for whoever settles it. construct() must run before packs are set or
 * bought, because it creates _sharedPacks.
 */
#include "services/payment/PaymentAPI.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "core/transport/Http.h"
#include "runtime/Form.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

#include <algorithm>

namespace services {

// The address is built from the member, since the parameter has been moved from by then. This
// needs _makerUrl to be declared before _urlPayment.
PaymentAPI::PaymentAPI(std::string makerUrl)
    : _makerUrl(std::move(makerUrl))
    , _urlPayment(_makerUrl + "/en/payment2/return/callback.php")
{
}

void PaymentAPI::construct() { _sharedPacks = make<LocalData>("paymentPacks"); }

void PaymentAPI::setPaymentUrl(std::string url)
{
    if (url.empty())
        throw Failure(Failure::Kind::Exception, "Invalid url in PaymentAPI");
    _urlPayment = std::move(url);
}

void PaymentAPI::setItems(const Value& json)
{
    log<PaymentAPI>().info("setItems:", json);
    JSONUtils::fromJSONArray(_items, json);
}

void PaymentAPI::removeItem(const std::string& id)
{
    std::erase_if(_items, [&id](const auto& item) { return item->id == id; });
    // Without its cached data, the next getItems() that contains this id asks loadItems() again.
    _iaps.erase(id);
}

Promise<PaymentAPI::Items> PaymentAPI::loadItems(Items items) { return resolvedWith(std::move(items)); }

Promise<PaymentAPI::Items> PaymentAPI::getItems(Items items)
{
    Items unknown;
    // Clones are loaded and cached, so that _iaps shares no objects with the caller's list. Ids
    // that an earlier load left out count as unknown again.
    for (const auto& item : items)
        if (!_iaps.contains(item->id))
            unknown.push_back(item->clone());
    try {
        if (!unknown.empty())
            for (const auto& item : co_await loadItems(unknown))
                _iaps[item->id] = item;
        for (const auto& item : items) {
            const auto found = _iaps.find(item->id);
            if (found == _iaps.end())
                continue;
            const auto& known = *found->second;
            item->loadedByStore = known.loadedByStore;
            item->price = known.price;
            item->priceCurrencyCode = known.priceCurrencyCode;
            item->priceInCurrency = known.priceInCurrency;
        }
    } catch (const Failure& failure) {
        log<PaymentAPI>().error("getItems: failed", failure);
    }
    // Sorts this coroutine's own list. The caller's vector keeps its order, but both point to the
    // same items, so the new prices show in both.
    std::ranges::stable_sort(items, {}, &PaymentItem::quantity);
    co_return items;
}

// The lists come sorted from getItems(), so the first match is the one with the smallest quantity.
static Ref<PaymentItem> findItem(const PaymentAPI::Items& items, const auto& fits)
{
    const auto found = std::ranges::find_if(items, fits);
    if (found != items.end())
        return *found;
    log<PaymentAPI>().warn("not found");
    return nullptr;
}

Promise<Ref<PaymentItem>> PaymentAPI::getItemByProductId(const std::string& productId, const Items& list)
{
    if (isExternal())
        return rejectedWith(Failure::Kind::Refused);
    return getItems(list).then([productId](const Items& items) {
        return findItem(items, [&](const auto& item) { return item->id == productId; });
    });
}

// Product ids contain the price: "us.mplay_4.99usd".
Promise<Ref<PaymentItem>> PaymentAPI::getItemByPrice(const std::string& price, const Items& list)
{
    if (isExternal())
        return rejectedWith(Failure::Kind::Refused);
    return getItems(list).then([price](const Items& items) {
        return findItem(items, [&](const auto& item) {
            // The separator keeps "4.99" from fitting "us.mplay_14.99usd", where a "1" stands
            // before it, while "us.mplay_4.99usd" fits through "_4.99".
            const auto has = [&](const char* before) { return item->id.find(before + price) != std::string::npos; };
            return !item->special && (has("-") || has("_"));
        });
    });
}

Promise<> PaymentAPI::checkPurchaseAllowed(const Ref<PaymentItem>&) { return resolvedWith(); }

Promise<Ref<Payment>> PaymentAPI::purchase(
    const std::string&, const std::string&, const std::string&, const std::string&)
{
    log<PaymentAPI>().error("purchase: ABSTRACT");
    return rejectedWith(Err::ABSTRACT);
}

Promise<> PaymentAPI::openExternal(const std::string&, const std::string&, const std::string&)
{
    return resolvedWith();
}

bool PaymentAPI::offers(const PaymentItem& pack) const
{
    // The start belongs to the sale and the end doesn't: with dates 1000 and 2000, a pack is
    // offered at 1000 and no longer at 2000.
    const double now = TimeUtils::now();
    // Comparisons with a missing date, which is NaN, are false.
    if (_sharedPacks->data()[pack.id].flag() || now < pack.startDate || now >= pack.endDate)
        return false;
    // A pack without a list of devices is for every device, one with an empty list for none.
    const Value& devices = pack.packData["devices"];
    return devices.isUndefined()
        || std::ranges::find(devices.items(), Value(external()->device->type())) != devices.items().end();
}

void PaymentAPI::setPacks(const Value& json)
{
    JSONUtils::fromJSONArray(_packs, json);
    // Decided at this call only: a pack whose sale starts later needs another setPacks() to
    // appear.
    std::erase_if(_packs, [this](const auto& pack) { return !offers(*pack); });
}

Promise<> PaymentAPI::purchasePack(std::string serverId, std::string memberId, std::string packId)
{
    // buyPack() passes no option to purchase(), so with the flag on, a subclass could take the
    // pack for an ordinary item and credit it before the server has answered.
    const bool accepted = std::exchange(acceptLocalPayment, false);
    const auto restore = [this, accepted] { acceptLocalPayment = accepted; };
    return buyPack(serverId, memberId, packId).always(life(), restore);
}

Promise<> PaymentAPI::buyPack(std::string serverId, std::string memberId, std::string packId)
{
    const auto url = StringUtils::addParametersToUrl(_makerUrl + "/en/payment2/pack.php",
        { { "serverId", serverId }, { "memberId", memberId }, { "packId", packId } }, encodeUri);
    const Value reply = co_await Http::request("GET", url);
    // Asked before the store is, so that a pack the server refuses is never charged.
    if (reply.text() != "OK")
        throw Failure(Err::PAYMENT_PACK_ALREADY_BOUGHT);
    co_await purchase(serverId, memberId, packId);
    // Reached only after a successful purchase; a failure above leaves the pack on offer.
    _sharedPacks->data().set(packId, true);
    _sharedPacks->save();
    // Searched only now, because setPacks() may have replaced the list during the waits above.
    const auto bought = std::ranges::find(_packs, packId, &PaymentItem::id);
    if (bought != _packs.end())
        _packs.erase(bought);
}

Promise<Ref<Payment>> PaymentAPI::startWaiting()
{
    // Whoever waits for the earlier purchase has to hear of its end before its deferred is
    // replaced.
    rejectWaiting(Err::CANCELLED);
    return _purchaseDeferred.emplace().promise();
}

void PaymentAPI::rejectWaiting(const Failure& failure)
{
    if (const Waiting waiting = takeWaiting())
        waiting->reject(failure);
}

void PaymentAPI::onDispose()
{
    rejectWaiting(Err::CANCELLED);
    ExternalBaseAPI::onDispose();
}

}
