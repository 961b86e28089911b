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

static const auto& log() { return Log::using_<PaymentAPIMobile>(); }

// A receipt that the server has refused 11 times is given up.
constexpr int LAST_RETRY = 10;

static std::string optionKey(const Value& itemId) { return "option" + itemId.toText(); }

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

void PaymentAPIMobile::saveOption(const std::string& itemId, const std::string& option)
{
    _shared->data().set(optionKey(itemId), option);
    _shared->saveNow();
}

// Written at once: the store forgets a purchase when it is told that it is finished.
bool PaymentAPIMobile::saveReceipt(const Value& receipt)
{
    auto& stored = _shared->data();
    const auto orderId = receipt["orderId"].text();
    if (!stored.has(orderId))
        stored.set(orderId, { { "retry", -1 }, { "data", receipt }, { "toRemove", !acceptsLocally(receipt) } });
    return _shared->saveNow().resolved();
}

void PaymentAPIMobile::forget(const Value& receipt)
{
    _shared->data().remove(receipt["orderId"].text());
    _shared->data().remove(optionKey(receipt["itemId"]));
    _shared->saveNow();
}

void PaymentAPIMobile::checkTransactions(const std::string& serverId, const std::string& memberId)
{
    log().info("checkTransactions:", _shared->data().size());
    setMember(serverId, memberId);
    const Value stored = _shared->data();
    for (const auto& [orderId, record] : stored.entries()) {
        const Value& receipt = record["data"];
        if (!receipt)
            continue; // an option
        if (record["retry"].number(0) < LAST_RETRY) {
            verifTransaction(receipt);
            continue;
        }
        log().error("checkTransactions: given up", receipt["itemId"]);
        consumeItem(receipt["itemId"].toText());
        forget(receipt);
    }
}

// A pack is more than its premium currency: only the server can give it.
bool PaymentAPIMobile::acceptsLocally(const Value& receipt) const
{
    return acceptLocalPayment && !_shared->data().has(optionKey(receipt["itemId"]));
}

Value PaymentAPIMobile::bodyOf(const Value& receipt) const
{
    auto body = Value::record({ { "key", _serverId + "-" + _memberId }, { "productId", receipt["itemId"] } });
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
    // The replay after the log-in knows whom to credit.
    if (_serverId.empty() || _memberId.empty())
        co_return;
    log().info("verifTransaction:", receipt["itemId"]);
    const bool isLocal = acceptsLocally(receipt);
    try {
        const Value body = bodyOf(receipt);
        if (isLocal)
            acceptLocally(receipt, purchase);
        const std::string deviceId = co_await external()->device->getDeviceId();
        auto query = Value::record({ { "printInfo", 1 }, { "provider", provider() }, { "local", isLocal },
            { "deviceId", deviceId.empty() ? "null" : deviceId } });
        if (const Value& option = _shared->data()[optionKey(receipt["itemId"])])
            query.set("option", option);
        const auto url = StringUtils::addParametersToUrl(paymentUrl(), query, encodeUri);
        const Value reply = co_await Http::request("POST", url, body);
        receive(receipt, Http::jsonIn(reply), isLocal, purchase);
    } catch (...) {
        const auto failure = Failure::caught();
        log().error("purchaseTransactionSucceeded: crediting failed", failure);
        if (purchase && !isLocal)
            purchase->reject(failure);
    }
}

void PaymentAPIMobile::receive(const Value& receipt, const Value& reply, bool isLocal, const Waiting& purchase)
{
    if (!reply.isRecord())
        throw Failure(Err::INVALID_DATA);
    const Value& error = reply["error"];
    log().info("verifTransaction:", receipt["itemId"], error ? error : "accepted");
    const Value record = _shared->data()[receipt["orderId"].text()];
    if (!error || error.text() == "already_validated") {
        if (record["toRemove"].flag()) {
            if (!isLocal)
                consumeItem(receipt["itemId"].toText());
            forget(receipt);
        }
    } else if (error.isText() && record.isRecord()) {
        // Any other kind of error says that the server is in trouble, not that it refuses the receipt.
        _shared->data().at(receipt["orderId"].text()).set("retry", record["retry"].number(0) + 1);
        _shared->saveNow();
    }

    Ref<Payment> payment;
    if (!error && reply.has("eurosNET")) {
        payment = JSONUtils::fromJSON(make<Payment>(), reply);
        signalPaymentVerified.dispatch(payment);
        payment->rawData = receipt; // after the listeners, who log it and tell others
    }
    if (isLocal)
        return;
    if (purchase && payment)
        purchase->resolve(payment);
    else if (purchase)
        purchase->reject({ Failure::Kind::Server, error ? error.toText() : Err::PAYMENT_FAILED, reply });
    else if (payment)
        signalPaymentReceived.dispatch(payment);
}

// It stands in the id: "us.mplay_4.99usd".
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
