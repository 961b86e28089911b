#include "core/Promises.h"
#include "game/C.h"
#include "game/CSound.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/Visit.h"
#include "game/building/CBuilding.h"
#include "game/league/CLeague.h"
#include "game/market/CPayments.h"
#include "game/market/PremiumPack.h"
#include "game/market/VPlayersPackDialog.h"
#include "game/market/VPremiumPackDialog.h"
#include "game/market/VShop.h"
#include "game/strategy/VStrategy.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"

#include <algorithm>

namespace game {

constexpr unsigned MOST_FLYING = 10;
constexpr double PLAYERS_DIALOG_SIZE = 450;

// Returns the offers of one kind, the cheapest first. A size without a picture of its own has that of the nearest size.
static VShop::Offers packs(const std::string& type, const Value& prices, int smallestSize)
{
    VShop::Offers offers;
    for (const auto& [quantity, price] : prices.entries()) {
        const auto offer = offers.emplace_back(make<ShopOffer>());
        offer->type = type;
        offer->quantity = parseInt(quantity);
        offer->price = toInt(price.number());
    }
    std::ranges::stable_sort(offers, {}, [](const auto& offer) { return offer->price; });
    for (std::size_t i = 0; i < offers.size(); ++i) {
        offers[i]->size = std::max(int(i) + smallestSize, 1);
        offers[i]->isLeast = int(i) + smallestSize < 1;
    }
    return offers;
}

// Returns offers of a little money, of a lot, and of all that the bank has room for. For a full bank, an offer says so.
static VShop::Offers moneyPacks(const Team& team)
{
    const double room = team.moneyMax() - team.money();
    const auto most = [&](double part) {
        const int mark = toInt(team.moneyMax() * part);
        return std::min(double(C::moneySellingMax(C::moneySellingPrice(mark))), room);
    };
    VShop::Offers offers;
    for (const double amount : { most(0.1), most(0.5), room }) {
        if (amount < 0 || (!offers.empty() && offers.back()->quantity == toInt(amount)))
            continue;
        const auto offer = make<ShopOffer>();
        offer->type = "money";
        offer->quantity = toInt(amount);
        offer->size = int(offers.size()) + 1;
        offer->price = offer->quantity ? C::moneySellingPrice(offer->quantity) : -1;
        offers.push_back(offer);
    }
    return offers;
}

// The shop. A national team can only buy heals.
class ShopVisit : public Visit<VShop> {
public:
    using Visit::Visit;
    Promise<> open(std::string type);

private:
    // Prices of builders and money depend on what the club has.
    void updatePage() override { page.setup({ .items = offers().first }); }
    // Returns all offers to the team, and the index of the offer that is shown in the middle for `type`.
    std::pair<VShop::Offers, int> offers(std::string_view type = {});
    bool hasScouts() const { return side.market && cmain.cbuilding->getAuctionsProduction() > 0; }
    Promise<> buy(std::string type, int quantity);
};

Promise<> ShopVisit::open(std::string type)
{
    const auto team = co_await enter(side.teams->getMyTeam());
    const auto [items, center] = offers(type);
    const bool isClub = bool(side.market);
    page.setup({
        .team = team,
        .items = items,
        .centerIndex = center,
        .addBuildersFn = isClub ? Action([&screens = ui] { return screens.showShop("builder"); }) : nullptr,
        .addHealsFn = [&screens = ui, team] { return screens.showShop("heal", team); },
        .addRecruiterPointsFn
        = hasScouts() ? Action([&screens = ui] { return screens.showShop("recruiterPoints"); }) : nullptr,
    });
    co_await arrived;
}

std::pair<VShop::Offers, int> ShopVisit::offers(std::string_view type)
{
    const auto& club = *cmain.team;
    const auto builder = make<ShopOffer>();
    builder->type = "builders";
    builder->quantity = builder->size = 1;
    builder->price = club.nextBuilderPremiumCost() ? club.nextBuilderPremiumCost() : -1;

    const bool isClub = bool(side.market);
    const std::vector<std::pair<std::string, VShop::Offers>> groups {
        { "builder", isClub ? VShop::Offers { builder } : VShop::Offers() },
        { "money", isClub ? moneyPacks(club) : VShop::Offers() },
        { "heal", packs("heals", C::HEAL_PREMIUM_COSTS(), 0) },
        { "recruiterPoints",
            hasScouts() ? packs("recruiterPoints", C::RECRUITER_POINTS_PREMIUM_COSTS(), 1) : VShop::Offers() },
    };
    VShop::Offers all;
    int center = 0;
    for (const auto& [name, group] : groups) {
        if (name == type)
            center = int(all.size() + (name == "heal" ? 1 : group.size() / 2));
        all.insert(all.end(), group.begin(), group.end());
    }
    for (const auto& offer : all)
        offer->clickFn
            = [buy = on(&ShopVisit::buy), bought = offer.get()] { return buy(bought->type, bought->quantity); };
    return { all, center };
}

// Buys an offer and lets its picture fly to the counter. Then opens the shop anew if its prices have changed.
Promise<> ShopVisit::buy(std::string type, int quantity)
{
    auto& club = *cmain.cteam;
    co_await (type == "builders" ? club.buyBuilder()
            : type == "money"    ? club.buyMoney(quantity)
            : type == "heals"    ? side.teams->buyHeals(quantity)
                                 : club.buyRecruiterPoints(quantity));
    const auto from = page.selectedItemRenderer();
    cmain.csounds->playWhoosh();
    if (type == "money")
        ui.playMoneyFly(from, unsigned(quantity));
    else
        ui.playAnimationFly(
            G::theme().texture("icon_" + type), from, page.counterOf(type), std::min(unsigned(quantity), MOST_FLYING));
    if (type == "builders" || type == "money")
        ui.showShop(type == "money" ? type : "builder");
}

Promise<> CUI::showShop(std::string type, Ref<Team> team)
{
    log<CUI>().info("showShop");
    addBackFn("showShop", [=, this] { showShop(type, team); });
    return make<ShopVisit>(cmain(), Side::of(cmain(), team))->open(type);
}

class PremiumPackVisit : public Visit<VPremiumPackDialog> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    // Returns whether the offer still is what the dialog shows. A club that rises gets something else for its money.
    bool isOpen() const;
    Promise<> buy();

    std::string _name; // of the offer that the dialog shows
    int _level = 0; // of the club's league then
};

Promise<> PremiumPackVisit::open()
{
    // The offer may lift the club in its league, so the league must be loaded. In cup mode it stays empty.
    const auto team = std::get<0>(co_await all(side.teams->getMyTeam(), ui.loadCompetition()));
    page.setup({ .team = team, .league = cmain.cleague->league, .buyFn = on(&PremiumPackVisit::buy) });
    team->premiumPack->displayed = true;
    _name = team->premiumPack->name;
    _level = team->level;
    for (auto* const signal : { &team->signalUpdated, &team->premiumPack->signalUpdated })
        signal->listen(life(), [this] {
            if (!isOpen())
                ui.hideDialog(page);
        });
    co_await ui.showDialog(page, false);
}

bool PremiumPackVisit::isOpen() const
{
    const auto& club = *side.team();
    return club.premiumPack->name == _name && club.level == _level && club.remainingPremiumPackTime() > 0;
}

Promise<> PremiumPackVisit::buy()
{
    co_await page.withLoading(side.loadTeam());
    if (isOpen())
        co_await cmain.cpayments->buyPremiumPack();
    ui.hideDialog(page);
}

Promise<> CUI::showPremiumPack()
{
    log<CUI>().info("showPremiumPack");
    return make<PremiumPackVisit>(cmain())->open();
}

bool CUI::hasNewOffer() const
{
    const auto& team = cmain().team;
    return team && team->premiumPack->popup && team->premiumPack->item && !team->premiumPack->displayed;
}

// Sells new players, who join the end of the bench.
class PlayersPackVisit : public Visit<VPlayersPackDialog> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    Promise<> buy();
};

Promise<> PlayersPackVisit::open()
{
    page.setup({
        .price = C::PLAYER_PACK_COST(),
        .remainingTime = cmain.team->remainingPremiumPackTime(),
        .buyFn = on(&PlayersPackVisit::buy),
    });
    page.resize(PLAYERS_DIALOG_SIZE, PLAYERS_DIALOG_SIZE);
    return ui.showDialog(page, false);
}

Promise<> PlayersPackVisit::buy()
{
    co_await cmain.cteam->buyPremiumPack();
    auto& screens = ui;
    const auto tutorial = cmain.ctutorial;
    screens.hideDialog(page);
    screens.showStrategies().then(
        screens.life(), [tutorial](const Ref<VStrategy>& lineUp) { tutorial->premiumPack(lineUp); });
}

Promise<> CUI::showPlayersPack()
{
    log<CUI>().info("showPlayersPack");
    return make<PlayersPackVisit>(cmain())->open();
}

}
