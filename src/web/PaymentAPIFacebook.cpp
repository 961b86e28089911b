/*
 * Buys through the page's script: purchase() starts waiting and calls the page, and one of two
 * callbacks later settles the waiting payment.
 */
#include "web/PaymentAPIFacebook.h"

#include "core/Err.h"
#include "runtime/Json.h"

#include <algorithm>

namespace web {

void PaymentAPIFacebook::construct()
{
    PaymentAPI::construct();
    _page->addCallback(
        life(), "purchaseSuccessCallback", [this](const Value& payment) { purchaseSuccessCallback(payment); });
    _page->addCallback(life(), "purchaseErrorCallback", [this](const Value& error) { purchaseErrorCallback(error); });
}

Promise<Ref<Payment>> PaymentAPIFacebook::purchase(
    const std::string& serverId, const std::string& memberId, const std::string& itemId, const std::string& option)
{
    const auto payment = startWaiting();
    std::vector<Value> arguments { serverId, memberId, itemId, hhAvailable() };
    // The option is left out when empty, so the page's function gets four arguments or five.
    if (!option.empty())
        arguments.push_back(option);
    _page->asyncCall("ex.payment.facebook", arguments);
    return payment;
}

// `payment` is a record or its JSON text.
void PaymentAPIFacebook::purchaseSuccessCallback(const Value& payment)
{
    const auto read = [payment] {
        return JSONUtils::fromJSON(make<Payment>(), payment.isText() ? readJson(payment.text()) : payment);
    };
    // Reading happens inside the promise, so a malformed payment rejects the purchase and doesn't
    // throw into the page's call. An answer for which nothing waits is ignored.
    if (const Waiting waiting = takeWaiting())
        waiting->resolve(resolvedWith().then(read));
}

void PaymentAPIFacebook::purchaseErrorCallback(const Value& error)
{
    // An error with one of these codes ends as a cancellation, even if it has a message.
    constexpr double CANCELLED[] { 4201, 1383010 };
    const auto message = error["error_message"].text();
    if (std::ranges::find(CANCELLED, error["error_code"].toNumber()) != std::end(CANCELLED))
        rejectWaiting(Err::CANCELLED);
    else
        rejectWaiting(message.empty() ? Err::UNKNOWN_ERROR : message);
}

}
