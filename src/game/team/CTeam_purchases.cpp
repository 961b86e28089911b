/*
 * Makes sure that the manager can pay, and offers what he lacks for premium currency. A check
 * compares the known balance, loads it anew through loadBalances() only if it is too low, and then
 * starts a purchase that goes through hasPremium(). A refusal throws, so code after an awaited
 * check doesn't run then. Heals belong to the club that this instance decides for; money,
 * recruiter points and builders to the manager's own.
 */
#include "core/Log.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGamePayments.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/ZKMember.h"
#include "game/building/CBuilding.h"
#include "game/market/VPremiumConfirm.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "runtime/Loop.h"

#include <algorithm>

namespace game {

void CTeam::refuse() { throw Failure(Failure::Kind::Refused); }

void CTeam::refuse(const char* reason) const
{
    cmain.errors->handleError(reason);
    refuse();
}

// A team may have got something since it was loaded, such as a prize. The manager must not be asked to buy that.
Promise<> CTeam::loadBalances(const Ref<Team>& payer) const
{
    auto loading = resolvedWith();
    // A failed load is no error here: the callers compare again with the balance they have.
    inBackground([&] { loading = Side::of(cmain, payer).loadTeam().silent(); });
    return cmain.ui->withLoadingModal(loading, 0ms);
}

Promise<> CTeam::hasPremium(int premium, std::string action, Value data, bool confirm)
{
    if (G::member().premium() < premium)
        co_await loadBalances();
    if (G::member().premium() < premium) {
        // The store isn't awaited: the decision fails even if the manager buys there, and he has
        // to make it again.
        cmain.payments->showPayments().silent();
        refuse();
    }
    if (premium && confirm)
        co_await cmain.cui->showPremiumConfirm(premium, std::move(action), std::move(data));
}

Promise<> CTeam::hasMoney(int money)
{
    const auto& club = *cmain.team;
    cmain.cbuilding->pickupPendingBuildings(); // else the server would refuse to be paid with that money
    if (club.money() < money)
        co_await loadBalances();
    if (club.money() >= money)
        co_return;
    if (!(money < club.moneyMax()))
        refuse("lackMoneyMax");
    // Buys all that the price of the missing amount covers, as far as there is room. With 800 of
    // at most 1000 and 900 needed, 100 are missing and at most 200 are bought. The check above
    // ensures that the room exceeds what is missing.
    const int price = C::moneySellingPrice(toInt(money - club.money()));
    co_await buyMoney(std::min(C::moneySellingMax(price), toInt(club.moneyMax() - club.money())));
}

int CTeam::choosePack(int missing, const Value& prices, const char* none) const
{
    int smallest = 0;
    // The order of the entries doesn't matter. With packs of 10, 50 and 200, 10 missing gives 50,
    // and 200 missing is refused.
    for (const auto& [size, price] : prices.entries())
        if (const int pack = parseInt(size); pack > missing && (!smallest || pack < smallest))
            smallest = pack;
    if (!smallest)
        refuse(none);
    return smallest;
}

Promise<> CTeam::hasHeals(int heals)
{
    if (team()->heals() < heals)
        co_await loadBalances(team());
    if (const int missing = heals - team()->heals(); missing > 0)
        co_await buyHeals(choosePack(missing, C::HEAL_PREMIUM_COSTS(), "lackHeals"));
}

Promise<> CTeam::hasRecruiterPoints(int points)
{
    if (cmain.team->recruiterPoints() < points)
        co_await loadBalances();
    if (const int missing = points - cmain.team->recruiterPoints(); missing > 0)
        co_await buyRecruiterPoints(choosePack(missing, C::RECRUITER_POINTS_PREMIUM_COSTS(), "lackRecruiterPoints"));
}

Promise<> CTeam::canPay(Price price)
{
    // The parts are checked in turn, and the first that can't be paid ends it, though purchases
    // made for earlier parts stay.
    if (price.money)
        co_await hasMoney(toInt(price.money));
    if (price.premium)
        co_await hasPremium(price.premium);
    if (price.heals)
        co_await hasHeals(price.heals);
    if (price.recruiterPoints)
        co_await hasRecruiterPoints(price.recruiterPoints);
}

Promise<> CTeam::canPay(Price price, Millis left)
{
    auto& loop = Loop::current();
    const auto end = loop.clock().elapsed() + left;
    // The callback below refers to locals of this coroutine, so it is tied to a scope that ends
    // with them.
    Scope asking;
    // After a late reply, the question may open when the offer has ended already.
    loop.eachFrame(asking, [this, end, &loop, &asking](double) {
        const auto question = cmain.cui->peekDialog<VPremiumConfirm>();
        if (!question || !question->visible())
            return;
        // Only the first question gets the time limit. With 10 s left at the call, one that opens
        // after 4 s closes 6 s later, and one that opens after 12 s closes at once.
        asking.end();
        question->closeAfter(std::max(end - loop.clock().elapsed(), Millis(0)));
    });
    co_await canPay(price);
}

static int priceOf(int pack, const Value& prices) { return toInt(prices[std::to_string(pack)].toNumber()); }

Promise<> CTeam::buyMoney(int money, bool confirm)
{
    log<CTeam>().info("buyMoney", money);
    co_await hasPremium(C::moneySellingPrice(money), "moneySelling", { { "money", money } }, confirm);
    cmain.team->updateBalances(co_await cmain.ui->withLoadingModal(server().buyMoney(money), 0ms));
}

Promise<> CTeam::buyBuilder()
{
    log<CTeam>().info("buyBuilder");
    const int price = cmain.team->nextBuilderPremiumCost();
    co_await hasPremium(price, "buyBuilder");
    cmain.team->updateBalances(co_await cmain.ui->withLoadingModal(server().buyBuilder(price), 0ms));
}

Promise<> CTeam::buyHeals(int heals)
{
    log<CTeam>().info("buyHeals", heals);
    co_await hasPremium(priceOf(heals, C::HEAL_PREMIUM_COSTS()), "buyHeals", { { "heals", heals } });
    team()->updateBalances(co_await cmain.ui->withLoadingModal(server().buyHeals(heals, myTeamId()), 0ms));
}

Promise<> CTeam::buyRecruiterPoints(int points)
{
    log<CTeam>().info("buyRecruiterPoints", points);
    co_await hasPremium(
        priceOf(points, C::RECRUITER_POINTS_PREMIUM_COSTS()), "buyRecruiterPoints", { { "recruiterPoints", points } });
    cmain.team->updateBalances(co_await cmain.ui->withLoadingModal(server().buyRecruiterPoints(points), 0ms));
}

Promise<Ref<Team>> CTeam::buyPremiumPack()
{
    log<CTeam>().info("buyPremiumPack");
    co_await hasPremium(toInt(C::PLAYER_PACK_COST()), "buyPremiumPack");
    // The reply is merged as a club, not just as balances, because the squad changes, too.
    co_return handleTeam(co_await cmain.ui->withLoadingModal(server().premiumPack(), 0ms));
}

}
