#include "web/PaymentAPIKongregate.h"

#include "core/Err.h"

namespace web {

void PaymentAPIKongregate::construct()
{
    PaymentAPI::construct();
    _page->addCallback(life(), "kongregatePurchaseSuccessCallback", [this] {
        if (const Waiting waiting = takeWaiting())
            waiting->resolve(_payment);
    });
    _page->addCallback(life(), "kongregatePurchaseErrorCallback", [this] { rejectWaiting(Err::CANCELLED); });
}

Promise<Ref<Payment>> PaymentAPIKongregate::purchase(
    const std::string& serverId, const std::string& memberId, const std::string& itemId, const std::string&)
{
    _payment = make<Payment>(memberId, serverId);
    const auto payment = startWaiting();
    _page->asyncCall("ex.payment.kongregate", { serverId + "," + memberId + "," + itemId });
    return payment;
}

}
