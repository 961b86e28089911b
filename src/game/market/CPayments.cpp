/*
 * Handles what follows a payment or a rewarded video. confirmPurchase() compares the premium
 * balance before and after reloading the member to find out what was credited.
 * getPremiumPackItem() must find the store's item before buyPremiumPack() can sell the pack.
 * Videos are limited by a count in the club, which showAuctionsVideo() lowers after each credit.
 */
#include "game/market/CPayments.h"

#include "core/Log.h"
#include "framework/Member.h"
#include "framework/MiniGameMember.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/league/CLeague.h"
#include "game/market/PremiumPack.h"
#include "game/market/VAuctions.h"
#include "game/team/CTeam.h"
#include "game/view/VHeaderCurrency.h"
#include "services/ExternalAPI.h"
#include "services/payment/PaymentAPI.h"
#include "services/videos/VideosAPI.h"

#include <algorithm>

namespace game {

constexpr auto FOR_AUCTIONS = "auctions";
constexpr double NEW_PLAYER_AGE = 18;
constexpr Millis FLIGHT_DELAY = 500ms;
constexpr unsigned FLYING = 5;

CPayments::CPayments(CMain& root)
    : MiniGamePayments(root)
    , _cmain(root)
{
}

Promise<> CPayments::confirmPurchase()
{
    const auto& me = *game.member->me;
    // A balance that is already noted stays, so overlapping calls share one starting point. It
    // also stays if reload() fails, and the next call then counts from it.
    if (!_formerPremium)
        _formerPremium = me.premium();
    co_await game.member->reload();
    // The first call to get here takes the noted balance and clears it. If 10 became 60, it counts
    // 50, while an overlapping call falls back to the current balance, counts 0 and shows no
    // second message.
    const int bought = me.premium() - std::exchange(_formerPremium, {}).value_or(me.premium());
    log<CPayments>().info("confirmPurchase:", bought);
    if (bought <= 0)
        co_return;
    // Wait for the end of loading: a receipt from an earlier visit may be credited before. The club is loaded anew
    // because packs also bring players and med kits.
    _cmain.loadDeferred.promise().then(life(), [this] {
        // In the background, as an error would cover the message that the payment has arrived.
        _cmain.cserver->inBackground([this] { _cmain.cteam->loadTeam().silent(); });
        showPurchaseComplete();
        _cmain.cui->playPremiumFly();
    });
}

Promise<> CPayments::getPremiumPackItem()
{
    const auto team = _cmain.team;
    const auto pack = team->premiumPack;
    // Cleared before the wait: until an item is found, buyPremiumPack() refuses.
    pack->item = nullptr;
    auto& store = *game.external().payment;
    if (!store.hasStore())
        co_return;
    pack->item = co_await store.getItemByPrice(pack->price, game.member->me->iaps);
    if (!pack->item)
        co_return;
    // The position in the store's list. If the id isn't there, it equals the size of the list.
    pack->index = int(std::ranges::find(store.items(), pack->item->id, [](const auto& item) { return item->id; })
        - store.items().begin());
    // Defaults fill only what the pack leaves open.
    if (!isSet(pack->playerQuality))
        pack->playerQuality = C::playersCaracsMax(unsigned(team->level));
    if (!isSet(pack->playerAge))
        pack->playerAge = NEW_PLAYER_AGE;
    team->signalUpdated.dispatch();
}

Promise<> CPayments::buyPremiumPack()
{
    const auto pack = _cmain.team->premiumPack;
    log<CPayments>().info("buyPremiumPack", pack->toString());
    if (!pack->item)
        return rejectedWith(Failure::Kind::Refused);
    // Runs after failures as well. `isLifted` is read now, because the pack may have changed once
    // the purchase ends.
    return purchaseItem(pack->item, pack->name).always(life(), [this, isLifted = pack->leagueLevel > 0] {
        // An error would cover the message that tells what has become of the payment.
        _cmain.cserver->inBackground([&] {
            game.ui->withLoadingModal(_cmain.cteam->loadTeam(), 0ms).silent();
            if (isLifted)
                game.ui->withLoadingModal(_cmain.cleague->loadLeague(), 0ms).silent();
        });
    });
}

bool CPayments::videoAvailable() const
{
    const auto& videos = *game.external().videos;
    // The club is tested before its count is read, since it may not be loaded yet.
    return videos.isAvailable() && videos.isReady() && _cmain.team && _cmain.team->auctionsVideo > 0;
}

Promise<bool> CPayments::getVideo(std::string placement)
{
    if (!videoAvailable())
        return rejectedWith(Failure::Kind::Refused);
    return MiniGamePayments::getVideo(std::move(placement));
}

Promise<> CPayments::showAuctionsVideo()
{
    const Lang& lang = game.lang;
    if (!co_await showVideo(FOR_AUCTIONS))
        co_return co_await game.ui->showAlert(lang.t("lib.error.text"));
    const Value credit = co_await _cmain.cserver->creditAuctionsVideo();
    getVideo(FOR_AUCTIONS).silent();
    // Not after the message, behind which the club may be loaded with the credit.
    auto& team = *_cmain.team;
    team.updateBalances(credit);
    // Counted here as well, so that videoAvailable() is right without loading the club again.
    --team.auctionsVideo;
    co_await game.ui
        ->showAlert(lang.t("lib.payments.videos.credited.text"), lang.t("lib.payments.videos.credited.title"))
        .silent();
    // Looked up only after the message is closed, as another page may be in front by then.
    const auto market = _cmain.cui->pageInFront<VAuctions>();
    if (!market)
        co_return;
    market->update();
    // Bound to the life of the page, on which the plain pointer inside relies.
    delayedCall(market->life(), FLIGHT_DELAY, [this, market = market.get()] {
        _cmain.cui->playAnimationFly(
            G::theme().texture("icon_recruiterPoints"), market, market->recruiterPoints()->icon(), FLYING);
    });
}

}
