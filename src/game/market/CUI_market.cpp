/*
 * Opens the screens for player auctions, for gear, and for the video that earns scout points. The
 * CUI methods make a visit, whose open() hands data and callbacks to its page. The page calls back
 * into the visit, which passes filters, bids and purchases on to the controllers of CMain and
 * shows the outcome through the page's setup methods. The two list pages also get polled auctions
 * through show(), and their polling must stop when the visit's life ends.
 */
#include "core/Promises.h"
#include "game/Visit.h"
#include "game/building/CBuilding.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/market/CPayments.h"
#include "game/market/VAuctions.h"
#include "game/market/VAuctionsVideoDialog.h"
#include "game/market/VGearOfferDialog.h"
#include "game/market/VGears.h"
#include "game/market/sortOffers.h"
#include "game/player/VPlayerDialog.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"

#include <algorithm>

namespace game {

constexpr double GEAR_DIALOG_W = 560, VIDEO_DIALOG = 450;

class AuctionsVisit : public Visit<VAuctions> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    void show(const CAuction::Auctions& fresh) { page.setupAuctions(fresh); }
    void select(const Ref<Auction>& auction);
    Promise<> filter(std::vector<std::string> posts, double quality);

    CAuction& _market = *cmain.cauction;
};

Promise<> AuctionsVisit::open()
{
    const auto [team, auctions] = co_await enter(all(side.teams->getMyTeam(), _market.loadAuctions()));
    // The club may have no such building, so the list is checked before its first entry is used.
    // Without an upgradable building, productionFn is null.
    const auto houses = cmain.cbuilding->getBuildingsPerType("auctions");
    const bool canGrow = !houses.empty() && houses[0]->isUpgradable();
    page.setup({
        .team = team,
        .auctions = auctions,
        .production = cmain.cbuilding->getAuctionsProduction(),
        .selectFn = on(&AuctionsVisit::select),
        .filterFn = on(&AuctionsVisit::filter),
        .productionFn = canGrow ? Action([&screens = ui, house = houses[0]] {
            // Asked again at each click, because the building may have changed since the page
            // opened. If it is under construction or no longer upgradable, its details show
            // instead of the upgrade.
            return house->isUpgradable() && !house->isUnderConstruction() ? screens.showBuildingUpgrade(house)
                                                                          : screens.showBuildingDetails(house);
        })
                                : nullptr,
        .recruiterPointsFn = [&screens = ui] { return screens.showShop("recruiterPoints"); },
        .videoFn
        = cmain.cpayments->videoAvailable() ? Action([&screens = ui] { return screens.showAuctionsVideo(); }) : nullptr,
    });
    _market.startPollingWith(on(&AuctionsVisit::show));
    // Captures the controller instead of the visit, so the callback needs nothing from a visit
    // that is ending.
    life().atEnd([market = cmain.cauction] { market->stopPolling(); });
    co_await arrived;
    cmain.ctutorial->auctions();
}

void AuctionsVisit::select(const Ref<Auction>& auction)
{
    ui.showPlayer(auction->player, VPlayerDialog::TAB_AUCTION, auction, page.auctions);
}

Promise<> AuctionsVisit::filter(std::vector<std::string> posts, double quality)
{
    // The request starts here but is awaited only after polling has been set up again. Its answer
    // and the later polls both reach the page through show().
    const auto loading = _market.loadAuctions(posts, quality);
    _market.startPollingWith(on(&AuctionsVisit::show));
    show(co_await loading);
}

Promise<> CUI::showAuctions()
{
    log<CUI>().info("showAuctions");
    addBackFn("showAuctions", [this] { showAuctions(); });
    return make<AuctionsVisit>(cmain())->open();
}

// Gives scout points for a video. The video is searched for while the dialog shows.
class VideoVisit : public Visit<VAuctionsVideoDialog> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    Promise<> searchVideo();
    Promise<> watch();
};

Promise<> VideoVisit::open()
{
    page.setup({ .team = side.team() });
    page.resize(VIDEO_DIALOG, VIDEO_DIALOG);
    // Not awaited, so the dialog appears at once. searchVideo() sets the page up again when the
    // search has ended.
    searchVideo();
    return ui.showDialog(page, false);
}

Promise<> VideoVisit::searchVideo()
{
    // Stays false if getVideo() fails, so a failed search looks to the page like one that found
    // nothing: showVideoFn is null.
    bool found = false;
    try {
        found = co_await cmain.cpayments->getVideo("auctions");
    } catch (const Failure&) {
    }
    page.setup({ .showVideoFn = found ? Action(on(&VideoVisit::watch)) : nullptr });
}

Promise<> VideoVisit::watch()
{
    // Fetched before the dialog is hidden, so that nothing after hideDialog() relies on a member
    // of this visit.
    const auto payments = cmain.cpayments;
    ui.hideDialog(page);
    return payments->showAuctionsVideo();
}

Promise<> CUI::showAuctionsVideo()
{
    log<CUI>().info("showAuctionsVideo");
    return make<VideoVisit>(cmain())->open();
}

class GearsVisit : public Visit<VGears> {
public:
    using Visit::Visit;
    Promise<> open(std::optional<int> tab);

private:
    void updatePage() override { page.setupShop(_market.shop, _market.shopTime); }
    void setup(int tab);
    void show(const CGears::Gears& fresh) { page.setupAuctions(fresh); }
    void select(const Ref<Gear>& gear) { ui.showGear(gear, _market.gears); }
    Promise<> filter(std::vector<std::string> types, int level);
    Promise<> refresh();
    Promise<> buy(Ref<Gear> gear);
    void onTab(int tab);

    CGears& _market = *cmain.cgears;
};

Promise<> GearsVisit::open(std::optional<int> tab)
{
    co_await enter(all(side.teams->getMyTeam(), _market.loadGears()));
    // Only the first unfinished gear decides on the tab when the caller names none. For a list of
    // a finished gear, then a followed one, the page opens at AUCTIONS. If that second gear isn't
    // followed, or all are finished, it opens at EQUIPPED, even if a followed gear comes later in
    // the list.
    const auto next = std::ranges::find_if(_market.gears, [](const auto& gear) { return !gear->finished(); });
    const bool takesPart = next != _market.gears.end() && (*next)->followed;
    setup(tab.value_or(takesPart ? VGears::AUCTIONS : VGears::EQUIPPED));
    eachMinute([this] { page.update(); });
    // onTab() stops the polling only when the manager changes tabs, so a visit that ends on the
    // auctions tab needs this.
    life().atEnd([market = cmain.cgears] { market->stopPolling(); });
    co_await arrived;
}

void GearsVisit::setup(int tab)
{
    updatePage();
    page.setup({
        .team = side.team(),
        .auctions = _market.gears,
        .tab = tab,
        .selectFn = on(&GearsVisit::select),
        .filterFn = on(&GearsVisit::filter),
        .refreshFn = on(&GearsVisit::refresh),
        .buyFn = on(&GearsVisit::buy),
        .tabFn = on(&GearsVisit::onTab),
    });
}

Promise<> GearsVisit::filter(std::vector<std::string> types, int level)
{
    const auto loading = _market.loadGears(types, level);
    _market.startPollingWith(on(&GearsVisit::show));
    show(co_await loading);
}

Promise<> GearsVisit::refresh()
{
    // If this fails, the exception skips updatePage() and the page keeps the shop that it shows.
    co_await _market.refresh();
    updatePage();
}

Promise<> GearsVisit::buy(Ref<Gear> gear)
{
    co_await _market.buyGear(gear);
    // Hands over everything again, not just the shop as refresh() does, and moves the page to the
    // tab of equipped gear.
    setup(VGears::EQUIPPED);
}

void GearsVisit::onTab(int tab)
{
    if (tab == VGears::AUCTIONS)
        _market.startPollingWith(on(&GearsVisit::show));
    else
        _market.stopPolling();
}

Promise<> CUI::showGears(std::optional<int> tab)
{
    log<CUI>().info("showGears");
    // The way back leaves out `tab`, so open() then chooses the tab anew from the auctions of that
    // moment.
    addBackFn("showGears", [this] { showGears(); });
    return make<GearsVisit>(cmain())->open(tab);
}

// Gear at an auction, with arrows that lead through the list of auctions.
class GearVisit : public Visit<VGearOfferDialog> {
public:
    using Visit::Visit;
    Promise<> open(Ref<Gear> gear, CGears::Gears gears);

private:
    void previous() { browse(-1); }
    void next() { browse(1); }
    void browse(int direction);
    Promise<> bid(double price);

    // A copy of the list from when the dialog opened. Loading other auctions meanwhile doesn't
    // change which gears the arrows lead through, but the gears themselves are shared and stay up
    // to date.
    CGears::Gears _gears;
};

Promise<> GearVisit::open(Ref<Gear> gear, CGears::Gears gears)
{
    _gears = std::move(gears);
    const auto team = co_await side.teams->getMyTeam();
    page.setup({
        .team = team,
        .gear = gear,
        .price = gear->firstBid(),
        .bidFn = on(&GearVisit::bid),
        .addMoneyFn = toShop("money"),
        .prevGearFn = _gears.empty() ? nullptr : Action(on(&GearVisit::previous)),
        .nextGearFn = _gears.empty() ? nullptr : Action(on(&GearVisit::next)),
    });
    page.resize(GEAR_DIALOG_W, CUI::defaultDialogH);
    co_await ui.showDialog(page, false);
}

void GearVisit::browse(int direction)
{
    log<CUI>().info("showNextGear");
    // Filters the list at each step, because auctions may have ended since the dialog opened.
    const auto gear = VBrowseDialog::neighbour(stillOffered(_gears, page.gear()), page.gear(), direction);
    ui.animateDialogNext(
        page, [&shown = page, gear] { shown.setup({ .gear = gear, .price = gear->firstBid() }); }, direction > 0);
}

Promise<> GearVisit::bid(double price)
{
    const auto gear = co_await cmain.cgears->bid(page.gear(), price);
    // The manager may have browsed on while the bid was under way, and its answer must not replace
    // the gear shown now. If the gear is the same, the proposed price is computed anew: with a
    // leading bid of 150 it is 150, and without the lead at a price of 160 it is 161.
    if (gear == page.gear())
        page.setup({ .gear = gear, .price = gear->firstBid() });
}

Promise<> CUI::showGear(Ref<Gear> gear, std::vector<Ref<Gear>> gears)
{
    log<CUI>().info("showGear");
    return make<GearVisit>(cmain())->open(gear, gears);
}

}
