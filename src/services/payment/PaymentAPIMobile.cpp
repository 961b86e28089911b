#include "services/payment/PaymentAPIMobile.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/ObjectUtils.h"
#include "core/StringUtils.h"
#include "core/transport/Http.h"
#include "runtime/Form.h"
#include "runtime/Numbers.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

#include <algorithm>

namespace services {

// A receipt is given up when the server has refused it more often than this.
constexpr int LAST_RETRY = 10;
// Interval of new attempts while the server doesn't answer.
constexpr Millis RETRY_DELAY = 20s;

static std::string orderKey(const Value& itemId) { return "order" + itemId.toText(); }

PaymentAPIMobile::PaymentAPIMobile(std::string provider, std::string fullProvider, std::string makerUrl)
    : PaymentAPI(std::move(makerUrl))
    , _fullProvider(std::move(fullProvider))
{
    _provider = std::move(provider);
}

void PaymentAPIMobile::construct()
{
    PaymentAPI::construct();
    _shared = make<LocalData>("payments");
}

void PaymentAPIMobile::setMember(const std::string& serverId, const std::string& memberId)
{
    _serverId = serverId;
    _memberId = memberId;
}

void PaymentAPIMobile::saveOrder(const std::string& itemId, const std::string& option)
{
    _shared->data().set(
        orderKey(itemId), { { "serverId", _serverId }, { "memberId", _memberId }, { "option", option } });
    _shared->saveNow();
}

Value PaymentAPIMobile::orderOf(const Value& receipt) const
{
    const Value& stored = _shared->data();
    const Value& record = stored[receipt["orderId"].text()];
    return record.isRecord() ? record["order"] : stored[orderKey(receipt["itemId"])];
}

bool PaymentAPIMobile::isOwn(const Value& order) const
{
    return order["serverId"].text() == _serverId && order["memberId"].text() == _memberId;
}

bool PaymentAPIMobile::isForeign(const Value& receipt) const
{
    const Value order = orderOf(receipt);
    return order.isRecord() && !isOwn(order);
}

Value PaymentAPIMobile::findUncredited(const std::string& itemId, const std::string& option) const
{
    for (const auto& [orderId, record] : _shared->data().entries()) {
        const Value& receipt = record["data"];
        if (receipt["itemId"].text() == itemId && isOwn(record["order"]) && record["order"]["option"].text() == option
            && !acceptsLocally(receipt))
            return receipt;
    }
    return nullptr;
}

// Saves at once, since the store forgets a purchase as soon as it is finished.
bool PaymentAPIMobile::saveReceipt(const Value& receipt)
{
    auto& stored = _shared->data();
    const auto orderId = receipt["orderId"].text();
    if (!stored.has(orderId))
        stored.set(orderId,
            { { "retry", -1 }, { "data", receipt }, { "toRemove", !acceptsLocally(receipt) },
                { "order", orderOf(receipt) } });
    return _shared->saveNow().resolved();
}

// Also removes the order of this receipt, unless the item was ordered anew. That order would otherwise count for a
// later receipt that the game hasn't ordered, such as one for a redeemed code.
void PaymentAPIMobile::removeReceipt(const Value& receipt)
{
    auto& stored = _shared->data();
    if (const auto key = orderKey(receipt["itemId"]); stored[key] == orderOf(receipt))
        stored.remove(key);
    stored.remove(receipt["orderId"].text());
    _shared->saveNow();
}

void PaymentAPIMobile::checkTransactions(const std::string& serverId, const std::string& memberId)
{
    log<PaymentAPIMobile>().info("checkTransactions:", _shared->data().size());
    setMember(serverId, memberId);
    const Value stored = _shared->data();
    for (const auto& [orderId, record] : stored.entries()) {
        const Value& receipt = record["data"];
        if (!receipt)
            continue; // an order without a receipt
        if (record["retry"].number(0) < LAST_RETRY) {
            verifTransaction(receipt);
            continue;
        }
        log<PaymentAPIMobile>().error("checkTransactions: given up", receipt["itemId"]);
        consumeItem(receipt["itemId"].toText());
        removeReceipt(receipt);
    }
}

// Verifies those receipts again that the server has never answered. Refused ones wait for the next log-in or
// connection.
void PaymentAPIMobile::retryLater()
{
    _retry = Loop::current().after(life(), RETRY_DELAY, [this] {
        const Value stored = _shared->data();
        for (const auto& [orderId, record] : stored.entries())
            if (record["data"] && record["retry"].number(0) < 0)
                verifTransaction(record["data"]);
    });
}

// Packs are never credited locally: they contain more than premium currency, which only the server can give.
bool PaymentAPIMobile::acceptsLocally(const Value& receipt) const
{
    return acceptLocalPayment && orderOf(receipt)["option"].text().empty();
}

Value PaymentAPIMobile::bodyOf(const Value& receipt, const Value& order) const
{
    auto body = Value::record({ { "key", order["serverId"].toText() + "-" + order["memberId"].toText() },
        { "productId", receipt["itemId"] } });
    if (receipt["jsonData"] && receipt["signature"]) {
        body.set("signedData", receipt["jsonData"]);
        body.set("signature", receipt["signature"]);
    } else if (receipt["userId"]) {
        body.set("purchaseToken", receipt["purchaseToken"]);
        body.set("userId", receipt["userId"]);
    } else {
        body.set("receipt", receipt["receipt"] ? receipt["receipt"] : receipt["orderId"]);
    }
    return ObjectUtils::extend(body, _transactionParams);
}

Promise<> PaymentAPIMobile::verifTransaction(Value receipt, Waiting purchase)
{
    // Without a member the receipt waits for checkTransactions(), which is called after the log-in.
    if (_serverId.empty() || _memberId.empty())
        co_return;
    log<PaymentAPIMobile>().info("verifTransaction:", receipt["itemId"]);
    const bool isLocal = acceptsLocally(receipt);
    try {
        Value order = orderOf(receipt);
        if (!order.isRecord()) // bought outside the game
            order = { { "serverId", _serverId }, { "memberId", _memberId } };
        // The receipt waits until the manager plays on that server again.
        if (order["serverId"].text() != _serverId)
            co_return;
        const Value body = bodyOf(receipt, order);
        if (isLocal)
            acceptLocally(receipt, purchase);
        const std::string deviceId = co_await external()->device->getDeviceId();
        auto query = Value::record({ { "printInfo", 1 }, { "provider", provider() }, { "local", isLocal },
            { "deviceId", deviceId.empty() ? "null" : deviceId } });
        if (const Value& option = order["option"])
            query.set("option", option);
        const auto url = StringUtils::addParametersToUrl(paymentUrl(), query, encodeUri);
        const Value reply = co_await Http::request("POST", url, body);
        applyReply(receipt, Http::jsonIn(reply), isLocal, purchase);
    } catch (...) {
        const auto failure = Failure::caught();
        log<PaymentAPIMobile>().error("purchaseTransactionSucceeded: crediting failed", failure);
        retryLater();
        if (purchase && !isLocal)
            purchase->reject(Err(UNCONFIRMED, failure.code()));
    }
}

void PaymentAPIMobile::applyReply(const Value& receipt, const Value& reply, bool isLocal, const Waiting& purchase)
{
    const Value& error = reply["error"];
    // An error that isn't a text says that the server is in trouble, not that it refuses the receipt.
    if (!reply.isRecord() || (error && !error.isText()))
        throw Failure(Err::INVALID_DATA);
    log<PaymentAPIMobile>().info("verifTransaction:", receipt["itemId"], error ? error : "accepted");
    const Value record = _shared->data()[receipt["orderId"].text()];
    // "already_validated": the server has accepted this receipt before, but its answer was lost.
    const bool isAccepted = !error || error.text() == "already_validated";
    if (isAccepted) {
        if (record["toRemove"].flag()) {
            if (!isLocal)
                consumeItem(receipt["itemId"].toText());
            removeReceipt(receipt);
        }
    } else if (record.isRecord()) {
        _shared->data().at(receipt["orderId"].text()).set("retry", record["retry"].number(0) + 1);
        _shared->saveNow();
    }

    const auto payment = make<Payment>();
    if (!error && reply.has("eurosNET")) {
        JSONUtils::fromJSON(payment, reply);
        signalPaymentVerified.dispatch(payment);
    }
    payment->rawData = receipt; // set after the dispatch, because listeners log the payment and pass it on
    if (isLocal)
        return;
    if (purchase && isAccepted)
        purchase->resolve(payment);
    else if (purchase)
        purchase->reject(std::string(error.text()));
    else if (isAccepted)
        signalPaymentReceived.dispatch(payment);
}

// Returns the price in a product id such as "us.mplay_4.99usd".
static double priceIn(const std::string& itemId)
{
    const auto start = itemId.find('_') + 1;
    const auto price = itemId.substr(start, itemId.find('_', start) - start);
    return parseFloat(price.substr(0, std::max<std::size_t>(price.size(), 3) - 3));
}

void PaymentAPIMobile::acceptLocally(const Value& receipt, const Waiting& purchase)
{
    Value& record = _shared->data().at(receipt["orderId"].text());
    if (record["toRemove"].flag())
        return;
    const auto itemId = receipt["itemId"].toText();
    consumeItem(itemId);
    record.set("toRemove", true);
    _shared->saveNow();
    const auto item = std::ranges::find(items(), itemId, &PaymentItem::id);
    if (item == items().end()) {
        if (purchase)
            purchase->reject(Err::UNKNOWN_ERROR);
        return;
    }
    const auto amount = (*item)->quantity + (hhAvailable() ? (*item)->bonusHH : (*item)->bonus);
    const auto payment = make<Payment>(_memberId, _serverId, amount, priceIn(itemId), _fullProvider);
    payment->rawData = receipt;
    if (purchase)
        purchase->resolve(payment);
    else
        signalPaymentReceived.dispatch(payment);
}

}
