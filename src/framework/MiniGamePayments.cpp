/*
 * Takes purchases, server messages and rewarded videos through to the member's premium currency,
 * packs and items. A purchase runs from purchaseItem() through pay() and payInStore() to the
 * store, and then updateBalance() polls the server. The new balance is not the result of that
 * call: it arrives as a "payment" message, which onReceivePayment() shows and then writes to the
 * member. These paths share the member object, whose signals tell listeners of changes.
 * construct() connects the messages, init() sets the configured items, and initAfterConnect()
 * needs a logged-in member.
 */
#include "framework/MiniGamePayments.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/Promises.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePolling.h"
#include "framework/MiniGameTheme.h"
#include "framework/MiniGameUI.h"
#include "framework/Pack.h"
#include "framework/view/VMiniGameDialogMessage.h"
#include "framework/view/VMiniGamePaymentDialog.h"
#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/network/NetworkAPI.h"
#include "services/offerwall/OfferWallAPI.h"
#include "services/payment/PaymentAPI.h"
#include "services/videos/VideosAPI.h"
#include "ui/DisplayUtils.h"

#include <algorithm>

namespace framework {

// Delay of the second request for the new balance, as the server may still be waiting for the store at the first one.
constexpr Millis SECOND_LOOK = 3s;
// Delay before the new balance is requested again after a failure.
constexpr Millis RETRY_DELAY = 5s;
constexpr Millis VIDEO_LOADING_DELAY = 500ms;

void MiniGamePayments::construct()
{
    // Packs and items are not queued, so they reach the member even before the game is ready,
    // while a payment waits for release(), as it opens a dialog.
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
    // Android and Windows use the browser's prices. A type without prices of its own falls back to
    // "playstore", so "android" becomes "browser" and, if that is not configured, ends there.
    if (type == "android" || type == "windows")
        type = "browser";
    const Value& prices = game.config["items"]["prices"];
    const auto& testing = *game.testing;
    if (testing.paymentsSimulated || testing.paymentsUseSimulatedItems)
        setIAPs(testing.paymentsSimulatedItems);
    else if (prices.isRecord())
        setIAPs(prices.has(type) ? prices[type] : prices["playstore"]);
    if (auto& offers = *game.external().offerwall; offers.isAvailable())
        _onOffers = offers.signalUpdateRequired.listen(life(), [this] { offerwallItemsReceived(); });
}

// Updates known items instead of replacing them, since views may show them.
void MiniGamePayments::setIAPs(const Value& items)
{
    auto& iaps = game.member->me->iaps;
    // The list is rebuilt in the order of `items`. With a and b known and b and c coming in, b
    // keeps its object and takes the new values, c gets a new object, and a drops out.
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
        log<MiniGamePayments>().info("signalPaymentVerified:", payment->toJSON());
        game.external().analytics->revenue("payment", payment->eurosNETCents(), payment->trackingData());
    });
    external.payment->signalPaymentReceived.listen(life(), [this](const Ref<Payment>& payment) {
        log<MiniGamePayments>().info("signalPaymentReceived:", payment->toJSON());
        updateBalance();
    });
    external.network->signalChanged.listen(life(), [this](bool isConnected) {
        if (isConnected)
            checkTransactions();
    });
    // Comes after the listeners, so that a payment found by this check isn't missed. The listener
    // above repeats the check when the connection returns.
    checkTransactions();
}

void MiniGamePayments::checkTransactions()
{
    game.external().payment->checkTransactions(game.serverId(), game.memberId());
}

Promise<> MiniGamePayments::showPayments()
{
    auto& payment = *game.external().payment;
    log<MiniGamePayments>().info("showPayments:", payment.isExternal(), _open ? "already open" : "opens");
    // An external store needs neither the dialog nor `_open`. The balance is requested afterwards
    // in any case, as the call doesn't tell whether something was bought.
    if (payment.isExternal()) {
        co_await payment.openExternal(game.serverId(), game.memberId(), game.lang.t(premiumLangKey));
        updateBalance();
        co_return;
    }
    if (!payment.hasStore())
        co_return co_await game.ui->showAlert(game.lang.t("lib.payments.none"), game.lang.t("lib.payments.title"));
    // Set before the first wait below, so that a second call during the loading returns here
    // instead of opening another dialog.
    if (std::exchange(_open, true))
        co_return;
    try {
        const auto items = co_await game.ui->withLoadingModal(getPayments());
        co_await showItems(items);
    } catch (const Failure& failure) {
        game.errors->handleError(failure, game.lang.t("lib.payments.error.items"));
    }
    _open = false;
}

Promise<std::vector<Ref<PaymentItem>>> MiniGamePayments::getPayments()
{
    // A copy, so that leaving out the special items doesn't remove them from the member.
    auto items = game.member->me->iaps;
    std::erase_if(items, [](const auto& item) { return item->special; });
    return game.external().payment->getItems(std::move(items));
}

Promise<> MiniGamePayments::showItems(const std::vector<Ref<PaymentItem>>& items)
{
    const auto dialog = game.theme().createPaymentDialog();
    // Only a successful purchase closes the dialog; after a failure it stays open for another try.
    // The callback is bound to the dialog's life, as the dialog may be gone before the payment
    // ends.
    const auto buy = [this, store = dialog.get()](const Ref<PaymentItem>& item) {
        purchaseItem(item).then(store->life(), [this, store] { game.ui->hideDialog(store, true); }).silent();
    };
    Fn<void()> showOffers;
    if (game.external().offerwall->isAvailable())
        showOffers = [this] { showOfferwall(); };
    dialog->setup({ .items = items, .purchaseFn = buy, .offerwallFn = showOffers });
    return game.ui->showOnce(dialog);
}

Promise<> MiniGamePayments::purchaseItem(Ref<PaymentItem> item, std::string option)
{
    log<MiniGamePayments>().info("purchaseItem:", item->id);
    return game.ui->withLoadingModal(payAndUpdateBalance(std::move(item), std::move(option)), 0ms);
}

Promise<> MiniGamePayments::payAndUpdateBalance(Ref<PaymentItem> item, std::string option)
{
    // pay() throws when the purchase fails, which skips all that follows, so the item stays on
    // sale.
    const bool isCredited = co_await pay(item, option);
    log<MiniGamePayments>().info("purchaseItem:", item->id, isCredited ? "success" : "paid");
    // A unique item leaves both lists even if the payment is still unconfirmed, so that it isn't
    // offered again.
    if (item->unique()) {
        std::erase(game.member->me->iaps, item);
        game.external().payment->removeItem(item->id);
    }
    // A payment not credited yet shows the notice without asking for the balance. A credited one
    // shows it only if the balance can't be loaded, while updateBalance() keeps trying.
    if (!isCredited || !co_await updateBalance())
        showNotice(PaymentAPI::UNCONFIRMED);
}

// Shows a message for a purchase that has not failed, but needs the manager's patience.
void MiniGamePayments::showNotice(const std::string& errorCode)
{
    game.ui->showAlert(game.errors->formatErrorMessage(errorCode), game.lang.t("lib.payments.title")).silent();
}

// Returns false when the item is paid, but not credited yet.
Promise<bool> MiniGamePayments::pay(Ref<PaymentItem> item, std::string option)
{
    try {
        co_await payInStore(item, option);
    } catch (const Failure& failure) {
        const auto& code = failure.code();
        // An unconfirmed payment counts as paid. A deferred one also shows just a notice, but is
        // thrown again like a failure, so that callers don't remove the item or pack.
        if (code == PaymentAPI::UNCONFIRMED)
            co_return false;
        if (code == PaymentAPI::DEFERRED)
            showNotice(code);
        else if (code == Err::PAYMENT_ITEM_NOT_LOADED)
            game.errors->handleWarning(failure);
        else if (!failure.isCancelled())
            game.errors->handleError(failure, game.lang.t("lib.error.payment.failed"));
        throw;
    }
    co_return true;
}

Promise<> MiniGamePayments::payInStore(Ref<PaymentItem> item, std::string option)
{
    auto& payment = *game.external().payment;
    co_await payment.checkPurchaseAllowed(item);
    // Kept instead of awaited, because an outside page needs steps in between. The last line
    // awaits it in both cases, so that a failure of the store reaches pay().
    const Promise<> bought = payment.purchase(game.serverId(), game.memberId(), item->id, option);
    // The purchase happens on an outside page, and only the manager knows when it is finished.
    if (payment.confirmContinue()) {
        game.ui->hideLoadingModal();
        // silent() drops a failure here, so that the manager gets his button to continue even
        // then.
        co_await bought.silent();
        co_await game.ui->showAlert(game.lang.st("Continue", "lib.general.continue"));
    }
    co_await bought;
}

// Loads the new balance. Returns false when that fails; it is then tried again until it succeeds, as the purchase may
// have been credited.
Promise<bool> MiniGamePayments::updateBalance()
{
    // Ends a retry that is still waiting, since this call replaces it.
    _confirmation.end();
    try {
        co_await confirmPurchase();
        co_return true;
    } catch (const Failure& failure) {
        log<MiniGamePayments>().info("confirm: once more later", failure);
    }
    // The retry's result is ignored, so the notice of payAndUpdateBalance() isn't repeated with
    // each new attempt.
    _confirmation = Loop::current().after(life(), RETRY_DELAY, [this] { updateBalance(); });
    co_return false;
}

void MiniGamePayments::showOfferwall()
{
    log<MiniGamePayments>().info("showOfferwall");
    auto& external = game.external();
    if (!external.offerwall->isAvailable())
        return;
    external.analytics->event("offerwall", "show");
    external.offerwall->open(game.serverId(), game.memberId());
}

void MiniGamePayments::offerwallItemsReceived()
{
    log<MiniGamePayments>().info("offerwallItemsReceived");
    game.external().analytics->event("offerwall", "credited");
    game.member->reload().silent();
}

Promise<std::vector<Ref<Pack>>> MiniGamePayments::loadPacks()
{
    auto& payment = *game.external().payment;
    const auto& me = game.member->me;
    // A copy, since a "packs" message may change the member's list while this coroutine waits.
    for (const auto& pack : std::vector(me->packs)) {
        if (pack->item)
            continue;
        pack->item = co_await (pack->productId.empty() ? payment.getItemByPrice(pack->price, me->iaps)
                                                       : payment.getItemByProductId(pack->productId, me->iaps));
    }
    co_return me->packs;
}

Promise<> MiniGamePayments::purchasePack(Ref<Pack> pack)
{
    // A rejection ends the method here, so a pack that wasn't paid stays in the list and
    // signalPurchased isn't sent.
    co_await purchaseItem(pack->item, pack->name);
    if (!pack->permanent)
        std::erase(game.member->me->packs, pack);
    pack->signalPurchased.dispatch();
}

bool MiniGamePayments::checkPremium(int quantity)
{
    // An exact match is enough: with a quantity of 20, a balance of 20 passes and 19 opens the
    // store. The result doesn't wait for the store, so the caller must try again after a purchase.
    const bool isEnough = game.member->me->premium() >= quantity;
    if (!isEnough)
        showPayments().silent();
    return isEnough;
}

bool MiniGamePayments::consumePremium(int quantity, const std::string& type, const Value& details, bool dispatch)
{
    if (!checkPremium(quantity)) {
        log<MiniGamePayments>().info("consumePremium: not enough");
        return false;
    }
    // Spending 20 of 50 passes a change of -20, which leaves 30. The negative number also goes
    // into the action and to analytics.
    changePremium(-quantity, "premium.spend", type, details, true);
    if (dispatch)
        game.member->me->signalChanged.dispatch();
    return true;
}

void MiniGamePayments::earnPremium(
    int quantity, const std::string& type, const Value& details, bool dispatch, bool action)
{
    changePremium(quantity, "premium.earn", type, details, action);
    if (dispatch)
        game.member->me->signalChanged.dispatch();
}

void MiniGamePayments::changePremium(
    int change, const char* analyticsEvent, const std::string& type, Value details, bool action)
{
    auto& me = *game.member->me;
    me.setPremium(me.premium() + change);
    const auto told = Value::record({ { "quantity", change }, { "opt", std::move(details) } });
    if (action) {
        auto sent = told;
        sent.set("type", type);
        game.member->addAction("/premium", sent);
    }
    game.external().analytics->event(analyticsEvent, type, told);
}

Promise<> MiniGamePayments::confirmPurchase()
{
    // The second request doesn't depend on the first one. If the first fails at once, requests go
    // out after 0 and 3 seconds, and the retry of updateBalance() adds those after 5 and 8.
    Loop::current().after(life(), SECOND_LOOK, [this] { game.polling->get().silent(); });
    return game.polling->get();
}

Promise<Point> MiniGamePayments::showPurchaseComplete()
{
    const auto dialog = game.theme().createPaymentCompleteDialog();
    game.theme().dialogAutoSize(*dialog);
    // Carries the button's place from the listener to this coroutine. It is read on the signal, as
    // the row may have left the stage when showOnce() completes. Without the signal it stays a
    // default Point.
    const auto place = std::make_shared<Point>();
    dialog->signalBackground.listen(dialog->life(),
        [place, row = dialog->buttons.get()] { *place = row->toStage(DisplayUtils::getLocalCenterPosition(*row)); });
    co_await game.ui->showOnce(dialog);
    co_return *place;
}

// A message that arrived with the log-in needs no new balance: the member's data contains this payment already.
// The dialog of an earlier payment may close last, so each dialog sets the latest balance.
void MiniGamePayments::onReceivePayment(const Value& message)
{
    _latestPayment = message["data"];
    showPurchaseComplete().then(life(), [this, isOffline = message["isOffline"].flag()](Point button) {
        if (!isOffline)
            showPurchaseCredit(_latestPayment, button);
    });
}

void MiniGamePayments::showPurchaseCredit(const Value& data, Point)
{
    if (!data["premium"].isNumber()) {
        game.member->reload().silent();
        return;
    }
    auto& me = *game.member->me;
    // The data holds the whole balance, not the amount bought, so setting it twice does no harm:
    // 150 stays 150.
    me.setPremium(toInt(data["premium"].number()));
    me.signalChanged.dispatch();
}

void MiniGamePayments::onReceivePacks(const Value& message)
{
    log<MiniGamePayments>().info("onReceivePacks:", message);
    auto& me = *game.member->me;
    JSONUtils::fromJSONArray(me.packs, message["data"]);
    if (!message["isOffline"])
        me.signalPacksChanged.dispatch();
}

void MiniGamePayments::onReceiveIAPS(const Value& message)
{
    log<MiniGamePayments>().info("onReceiveIAPS:", message);
    setIAPs(message["data"]);
    if (!message["isOffline"])
        game.member->me->signalIAPsChanged.dispatch();
}

void MiniGamePayments::setVideosAvailable(bool available)
{
    // exchange() stores the new value first, so listeners that call videosAvailable() see it, and
    // an unchanged value sends nothing.
    if (std::exchange(_videosAvailable, available) != available)
        signalVideoAvailabilityChanged.dispatch(available);
}

Promise<bool> MiniGamePayments::getVideo(std::string placement)
{
    auto& videos = *game.external().videos;
    // A preloaded video needs no search and leaves the flag as it is. A search that succeeds turns
    // a flag of true to false and back, and listeners hear both changes.
    if (videos.isPreloaded(placement))
        co_return true;
    setVideosAvailable(false);
    const bool found = co_await videos.getVideos(placement);
    setVideosAvailable(found);
    co_return found;
}

Promise<bool> MiniGamePayments::showVideo(std::string placement, bool preload)
{
    log<MiniGamePayments>().info("showVideo:", game.serverId(), game.memberId(), placement);
    if (!co_await game.ui->withLoadingModal(getVideo(placement), VIDEO_LOADING_DELAY))
        co_return false;
    const bool earned = co_await game.external().videos->showVideo(placement);
    // Not awaited, so that the caller can give the reward without waiting for the next search.
    if (preload)
        getVideo(placement).silent();
    co_return earned;
}

}
