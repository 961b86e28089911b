#include "services/payment/PaymentAPI.h"

#include "core/Await.h"
#include "core/Err.h"

#include <algorithm>

namespace services {

static const auto& log() { return Log::using_<PaymentAPI>(); }

void PaymentAPI::setPaymentUrl(std::string url)
{
    if (url.empty())
        throw Failure(Failure::Kind::Exception, "Invalid url in PaymentAPI");
    _urlPayment = std::move(url);
}

void PaymentAPI::setItems(const Value& json)
{
    log().info("setItems:", json);
    _items.clear();
    for (const auto& entry : json.items()) {
        _items.push_back(make<PaymentItem>());
        _items.back()->fromJSON(entry, {});
    }
}

void PaymentAPI::removeItem(const std::string& id)
{
    std::erase_if(_items, [&id](const auto& item) { return item->id == id; });
    _iaps.erase(id);
}

Promise<PaymentAPI::Items> PaymentAPI::loadItems(Items items) { return resolvedWith(std::move(items)); }

Promise<PaymentAPI::Items> PaymentAPI::getItems(Items items)
{
    Items unknown;
    std::ranges::copy_if(
        items, std::back_inserter(unknown), [this](const auto& item) { return !_iaps.contains(item->id); });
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
        log().error("getItems: failed", failure);
    }
    std::ranges::stable_sort(items, {}, [](const auto& item) { return item->quantity; });
    co_return items;
}

static Ref<PaymentItem> findItem(const PaymentAPI::Items& items, const auto& fits)
{
    const auto found = std::ranges::find_if(items, fits);
    if (found != items.end())
        return *found;
    log().warn("not found");
    return nullptr;
}

Promise<Ref<PaymentItem>> PaymentAPI::getItemByProductId(const std::string& productId, const Items& list)
{
    return getItems(list).then([productId](const Items& items) {
        return findItem(items, [&](const auto& item) { return item->id == productId; });
    });
}

// The price stands in the id: "us.mplay_4.99usd".
Promise<Ref<PaymentItem>> PaymentAPI::getItemByPrice(const std::string& price, const Items& list)
{
    return getItems(list).then([price](const Items& items) {
        return findItem(items, [&](const auto& item) {
            const auto has = [&](const char* before) { return item->id.find(before + price) != std::string::npos; };
            return !item->special && (has("-") || has("_"));
        });
    });
}

Promise<> PaymentAPI::checkPurchaseAllowed(const Ref<PaymentItem>&) { return resolvedWith(); }

Promise<Ref<Payment>> PaymentAPI::purchase(
    const std::string&, const std::string&, const std::string&, const std::string&)
{
    log().error("purchase: ABSTRACT");
    return rejectedWith(Err::ABSTRACT);
}

void PaymentAPI::onDispose()
{
    signalPaymentReceived.removeAll();
    signalPaymentVerified.removeAll();
    ExternalBaseAPI::onDispose();
}

}
