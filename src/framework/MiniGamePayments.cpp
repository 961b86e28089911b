#include "framework/MiniGamePayments.h"

#include "core/Log.h"
#include "core/Promises.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePolling.h"
#include "framework/MiniGameUI.h"
#include "framework/Pack.h"
#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/network/NetworkAPI.h"
#include "services/payment/PaymentAPI.h"
#include "services/videos/VideosAPI.h"

#include <algorithm>

namespace framework {

static const auto& log() { return Log::using_<MiniGamePayments>(); }

// The server may still be waiting for the store then.
constexpr Millis SECOND_LOOK = 3s;

void MiniGamePayments::construct()
{
    auto& messages = *game.polling;
    messages.registerByType("payment").listen(life(), [this](const Value& message) { onReceivePayment(message); });
    messages.registerByType("packs", false).listen(life(), [this](const Value& message) { onReceivePacks(message); });
    messages.registerByType("iaps", false).listen(life(), [this](const Value& message) { onReceiveIAPS(message); });
}

void MiniGamePayments::init()
{
    auto& payment = *game.external().payment;
    if (const auto url = game.config["paymentUrl"].text(); !url.empty())
        payment.setPaymentUrl(std::string(url));
    auto type = game.external().device->type();
    if (type == "android" || type == "windows")
        type = "browser";
    const Value& prices = game.config["items"]["prices"];
    const auto& testing = *game.testing;
    if (testing.paymentsSimulated || testing.paymentsUseSimulatedItems)
        setIAPs(testing.paymentsSimulatedItems);
    else if (prices.isRecord())
        setIAPs(prices.has(type) ? prices[type] : prices["playstore"]);
}

// Who shows an item goes on with the same one.
void MiniGamePayments::setIAPs(const Value& items)
{
    auto& iaps = game.member->me->iaps;
    const auto former = std::exchange(iaps, {});
    for (const Value& item : items.items()) {
        const auto known
            = std::ranges::find(former, item["id"].text(), [](const auto& iap) { return std::string_view(iap->id); });
        iaps.push_back(JSONUtils::fromJSON(known == former.end() ? make<PaymentItem>() : *known, item));
    }
    game.external().payment->setItems(items);
}

void MiniGamePayments::initAfterConnect()
{
    auto& external = game.external();
    external.payment->signalPaymentVerified.listen(life(), [this](const Ref<Payment>& payment) {
        log().info("signalPaymentVerified:", payment->toJSON());
        game.external().analytics->revenue("payment", payment->eurosNETCents(), payment->trackingData());
    });
    external.payment->signalPaymentReceived.listen(life(), [this] { confirmPurchase().silent(); });
    external.network->signalChanged.listen(life(), [this](bool isConnected) {
        if (isConnected)
            checkTransactions();
    });
    checkTransactions();
}

void MiniGamePayments::checkTransactions()
{
    game.external().payment->checkTransactions(game.serverId(), game.memberId());
}

Promise<> MiniGamePayments::purchaseItem(Ref<PaymentItem> item, std::string option)
{
    log().info("purchaseItem:", item->id);
    try {
        co_await purchase(item, option);
    } catch (const Failure& failure) {
        if (failure.code() == "payment.itemNotLoaded")
            game.errors->handleWarning(failure);
        else if (!failure.isCancelled())
            game.errors->handleError(failure, game.lang.t("lib.error.payment.failed"));
        throw;
    }
    log().info("purchaseItem:", item->id, "success");
    if (item->unique()) {
        std::erase(game.member->me->iaps, item);
        game.external().payment->removeItem(item->id);
    }
    co_await confirmPurchase();
}

// On an outside page only the player knows when he has finished.
Promise<> MiniGamePayments::purchase(Ref<PaymentItem> item, std::string option)
{
    auto& payment = *game.external().payment;
    co_await payment.checkPurchaseAllowed(item);
    const auto bought = payment.purchase(game.serverId(), game.memberId(), item->id, option);
    if (!payment.confirmContinue()) {
        co_await bought;
        co_return;
    }
    co_await bought.silent();
    co_await game.ui->showAlert("Continue");
}

Promise<> MiniGamePayments::confirmPurchase()
{
    Loop::current().after(life(), SECOND_LOOK, [this] { game.polling->get().silent(); });
    return game.polling->get();
}

Promise<> MiniGamePayments::showPurchaseComplete()
{
    return game.ui->showAlert(game.lang.t("lib.payments.complete.text"), game.lang.t("lib.payments.complete.title"));
}

// The balance that came with the log-in counts this payment already.
void MiniGamePayments::onReceivePayment(const Value& message)
{
    showPurchaseComplete().then(life(), [this, message] {
        if (!message["isOffline"])
            showPurchaseCredit(message["data"]);
    });
}

void MiniGamePayments::showPurchaseCredit(const Value& data)
{
    auto& me = *game.member->me;
    me.setPremium(toInt(data["premium"].number()));
    me.signalChanged.dispatch();
}

void MiniGamePayments::onReceivePacks(const Value& message)
{
    log().info("onReceivePacks:", message);
    auto& me = *game.member->me;
    JSONUtils::fromJSONArray(me.packs, message["data"]);
    if (!message["isOffline"])
        me.signalPacksChanged.dispatch();
}

void MiniGamePayments::onReceiveIAPS(const Value& message)
{
    log().info("onReceiveIAPS:", message);
    setIAPs(message["data"]);
    if (!message["isOffline"])
        game.member->me->signalIAPsChanged.dispatch();
}

void MiniGamePayments::setVideosAvailable(bool available)
{
    if (std::exchange(_videosAvailable, available) != available)
        signalVideoAvailabilityChanged.dispatch(available);
}

Promise<bool> MiniGamePayments::getVideo(std::string placement)
{
    auto& videos = *game.external().videos;
    if (videos.isPreloaded(placement))
        co_return true;
    setVideosAvailable(false);
    const bool found = co_await videos.getVideos(placement);
    setVideosAvailable(found);
    co_return found;
}

Promise<bool> MiniGamePayments::showVideo(std::string placement)
{
    log().info("showVideo:", placement);
    if (!co_await getVideo(placement))
        co_return false;
    co_return co_await game.external().videos->showVideo(placement);
}

}
