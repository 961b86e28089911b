#include "core/Promises.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/market/CPayments.h"
#include "game/market/VAuctions.h"
#include "game/market/VAuctionsVideoDialog.h"
#include "game/market/VGearOfferDialog.h"
#include "game/market/VGears.h"
#include "game/player/VPlayerDialog.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"

#include <algorithm>

namespace game {

constexpr double GEAR_DIALOG_W = 560, VIDEO_DIALOG = 450;

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showAuctions()
{
    log().info("showAuctions");
    auto& market = *cmain().cauction;
    const auto page = getDialog<VAuctions>();
    addBackFn("showAuctions", [this] { showAuctions(); });
    const auto shown = addView(page);
    const auto [team, auctions] = co_await page->withLoading(all(cmain().cteam->getMyTeam(), market.loadAuctions()));
    const auto houses = cmain().cbuilding->getBuildingsPerType("auctions");
    const bool canGrow = !houses.empty() && houses[0]->isUpgradable();
    const auto fill = [list = page.get()](const CAuction::Auctions& fresh) { list->setupAuctions(fresh); };
    page->setup({
        .team = team,
        .auctions = auctions,
        .production = cmain().cbuilding->getAuctionsProduction(),
        .selectFn =
            [this, list = page.get()](const Ref<Auction>& auction) {
                showPlayer(auction->player, VPlayerDialog::TAB_AUCTION, auction, list->auctions);
            },
        .filterFn =
            [&market, fill](const std::vector<std::string>& posts, double quality) {
                market.loadAuctions(posts, quality).then(fill);
                market.startPollingWith(fill);
            },
        .productionFn = canGrow ? Action([this, house = houses[0]] {
            return house->isUnderConstruction() ? showBuildingDetails(house) : showBuildingUpgrade(house);
        })
                                : nullptr,
        .recruiterPointsFn = [this] { return showShop("recruiterPoints"); },
        .videoFn = cmain().cpayments->videoAvailable() ? Action([this] { return showAuctionsVideo(); }) : nullptr,
    });
    market.startPollingWith(fill);
    page->signalHide.listenOnce(life(), [&market] { market.stopPolling(); });
    co_await shown;
    cmain().ctutorial->auctions();
}

Promise<> CUI::showAuctionsVideo()
{
    log().info("showAuctionsVideo");
    auto& payments = *cmain().cpayments;
    const auto dialog = getDialog<VAuctionsVideoDialog>();
    dialog->setup({ .team = cmain().team });
    dialog->resize(VIDEO_DIALOG, VIDEO_DIALOG);
    const auto watch = [this, &payments, asking = dialog.get()] {
        hideDialog(asking);
        return payments.showAuctionsVideo();
    };
    payments.getVideo("auctions")
        .then(
            dialog->life(),
            [asking = dialog.get(), watch](
                bool found) { asking->setup({ .showVideoFn = found ? Action(watch) : nullptr }); },
            [asking = dialog.get()] { asking->setup({ .showVideoFn = nullptr }); });
    return showDialog(dialog, false);
}

Promise<> CUI::showGears(std::optional<int> tab)
{
    log().info("showGears");
    auto& market = *cmain().cgears;
    const auto page = getDialog<VGears>();
    addBackFn("showGears", [this] { showGears(); });
    const auto shown = addView(page);
    co_await page->withLoading(all(cmain().cteam->getMyTeam(), market.loadGears()));
    const auto next = std::ranges::find_if(market.gears, [](const auto& gear) { return !gear->finished(); });
    const bool takesPart = next != market.gears.end() && (*next)->followed;
    setupGears(*page, tab.value_or(takesPart ? VGears::AUCTIONS : VGears::EQUIPPED));
    page->signalHide.listenOnce(life(), [&market] { market.stopPolling(); });
    co_await shown;
}

void CUI::setupGears(VGears& page, int tab)
{
    auto& market = *cmain().cgears;
    const auto fill = [&page](const CGears::Gears& fresh) { page.setupAuctions(fresh); };
    const auto fillAgain = [this, &page](int next) { return [this, &page, next] { setupGears(page, next); }; };
    page.setup({
        .team = cmain().team,
        .auctions = market.gears,
        .shop = market.shop,
        .shopTime = market.shopTime,
        .tab = tab,
        .selectFn = [this, &market](const Ref<Gear>& gear) { return showGear(gear, market.gears); },
        .filterFn =
            [&market, fill](const std::vector<std::string>& types, int level) {
                market.loadGears(types, level).then(fill);
                market.startPollingWith(fill);
            },
        .refreshFn = [&market, fillAgain] { return market.refresh().then(fillAgain(VGears::SHOP)); },
        .buyFn = [&market, fillAgain](
                     const Ref<Gear>& gear) { return market.buyGear(gear).then(fillAgain(VGears::EQUIPPED)); },
        .tabFn =
            [&market, fill](int shown) {
                if (shown == VGears::AUCTIONS)
                    market.startPollingWith(fill);
                else
                    market.stopPolling();
            },
    });
}

static double priceOf(const Gear& gear) { return isSet(gear.valueMax) ? gear.valueMax : gear.value + 1; }

Promise<> CUI::showGear(Ref<Gear> gear, std::vector<Ref<Gear>> gears)
{
    log().info("showGear");
    const auto dialog = getDialog<VGearOfferDialog>();
    const auto team = co_await cmain().cteam->getMyTeam();
    const auto browse = [&, this, asking = dialog.get()](int direction) -> Action {
        if (gears.empty())
            return nullptr;
        return [=, this] {
            log().info("showNextGear");
            const auto next = VBrowseDialog::neighbour(gears, asking->gear(), direction);
            animateDialogNext(
                *asking, [=] { asking->setup({ .gear = next, .price = priceOf(*next) }); }, direction > 0);
        };
    };
    dialog->setup({
        .team = team,
        .gear = gear,
        .price = priceOf(*gear),
        .bidFn = [this](double price) { return bidForGear(price); },
        .addMoneyFn = [this] { return showShop("money"); },
        .prevGearFn = browse(-1),
        .nextGearFn = browse(1),
    });
    dialog->resize(GEAR_DIALOG_W, defaultDialogH);
    co_await showDialog(dialog, false);
}

Promise<> CUI::bidForGear(double price)
{
    const auto dialog = peekDialog<VGearOfferDialog>();
    const auto gear = co_await cmain().cgears->bid(dialog->gear(), price);
    if (gear && gear == dialog->gear())
        dialog->setup({ .gear = gear, .price = priceOf(*gear) });
}

}
