/*
 * Opens the world cup's menu, the auctions and the bidding dialog, and keeps the history of views
 * in step with them. Each page is run by a visit, which loads the data, sets the page up and then
 * waits for its arrival. A manager without a national team is led from the menu to the auctions.
 * Leaving the auctions or the cup first corrects the history, so that going back doesn't end on a
 * screen that no longer applies.
 */
#include "core/Promises.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/Visit.h"
#include "game/help/VHelpDialog.h"
#include "game/shell/VMain.h"
#include "game/team/CTeam.h"
#include "game/worldcup/CWorldCup.h"
#include "game/worldcup/CWorldCupAuctions.h"
#include "game/worldcup/VWorldCupAuctionDialog.h"
#include "game/worldcup/VWorldCupAuctions.h"
#include "game/worldcup/VWorldCupMenu.h"

#include <algorithm>

// The screens of the world cup and of the auctions for its national teams.
namespace game {

constexpr double AUCTION_DIALOG_W = 450, AUCTION_DIALOG_H = 510;
constexpr auto MENU = "showWorldCupMenu", AUCTIONS = "showWorldCupAuctions";
constexpr auto BACKGROUND = "background_worldcup";

// The menu of the manager's national team. Without a team, the auctions open instead.
class WorldCupVisit : public Visit<VWorldCupMenu> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    Promise<> strategy() { return ui.showStrategies(0, _cup.team); }
    Promise<> training() { return ui.showTraining(_cup.team); }
    Promise<> matches() { return ui.showHCup(_cup.team); }
    Promise<> leave();
    void updatePage() override
    {
        // When the cup is gone, the menu is opened again, and open() then leads on to the
        // auctions.
        if (!_cup.worldcup)
            ui.showWorldCupMenu();
    }

    CWorldCup& _cup = *cmain.cworldcup;
};

Promise<> WorldCupVisit::open()
{
    const auto worldcup = co_await enter(_cup.getWorldCup());
    if (!worldcup) {
        // Takes the menu out of the history before the auctions open. Otherwise going back would
        // reach the menu, which would lead straight to the auctions again.
        ui.removeBackFn(MENU);
        ui.showWorldCupAuctions();
        co_return;
    }
    const auto& lang = cmain.lang;
    // The way out is offered only if the cup allows it and is finished. Otherwise leaveFn is null.
    page.setup({
        .items = std::vector<MenuItem> {
            { lang.t("strategy.title"), "menu_strategy", on(&WorldCupVisit::strategy) },
            { lang.t("building.type.training.name"), "menu_training", on(&WorldCupVisit::training) },
            { lang.t("league.matches.title"), "menu_schedule", on(&WorldCupVisit::matches) },
        },
        .helpFn = [&screens = ui] { return screens.showHelpWorldCup(); },
        .leaveFn = worldcup->canLeave && worldcup->finished() ? Action(on(&WorldCupVisit::leave)) : nullptr,
    });
    co_await arrived;
}

Promise<> WorldCupVisit::leave()
{
    // Goes back only after leaving is done, with the page showing that it is loading meanwhile.
    co_await page.withLoading(_cup.leaveWorldCup());
    ui.backToLastView();
}

Promise<> CUI::showWorldCupMenu()
{
    log<CUI>().info("showWorldCupMenu");
    const auto background = G::assets().loadAtlas(BACKGROUND);
    // The background has to be there before the menu opens. If a page is already open, it shows
    // the loading; at the start there may be none.
    co_await (_page ? _page->withLoading(background) : background);
    // Must precede open(), which removes this entry again if there is no team.
    addBackFn(MENU, [this] { showWorldCupMenu(); });
    co_await make<WorldCupVisit>(cmain())->open();
}

void CUI::autoWorldCupBackground()
{
    // Searches the whole history, not just the last view, so that pages opened from the menu, such
    // as the training, keep the background of the cup.
    const bool inCup = std::ranges::any_of(
        _viewsHistory, [](const Shown& shown) { return shown.operation == MENU || shown.operation == AUCTIONS; });
    main->background.setTexture(G::theme().texture("dialog_background", inCup ? BACKGROUND : "background"));
}

// The auctions of national teams, which are updated while the page is open.
class WorldCupAuctionsVisit : public Visit<VWorldCupAuctions> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    void show(const CWorldCupAuctions::Auctions& fresh) { page.setupAuctions(fresh); }

    CWorldCupAuctions& _market = *cmain.cworldcup->cauctions;
};

Promise<> WorldCupAuctionsVisit::open()
{
    // Loads the club and the auctions together, and goes on when both are there.
    const auto [team, auctions] = co_await enter(all(side.teams->getMyTeam(), _market.loadAuctions()));
    page.setup({
        .team = team,
        .auctions = auctions,
        .lastTime = _market.lastTime,
        .rewards = _market.rewards,
        .selectFn = [&screens = ui](const Ref<WorldCupAuction>& auction) { screens.showWorldCupAuction(auction); },
        .playerFn = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player); },
        .recruiterPointsFn = [&screens = ui] { return screens.showShop("recruiterPoints"); },
        .helpFn = [&screens = ui] { return screens.showHelpWorldCup(); },
    });
    // Polling starts after setup(), so fresh auctions always meet a page that is set up.
    _market.startPollingWith(on(&WorldCupAuctionsVisit::show));
    // Ends the polling along with the visit. The callback holds the market itself and not the
    // visit, which is ending then.
    life().atEnd([&market = _market] { market.stopPolling(); });
    co_await arrived;
}

Promise<> CUI::showWorldCupAuctions()
{
    log<CUI>().info("showWorldCupAuctions");
    addBackFn(AUCTIONS, [this] { showWorldCupAuctions(); });
    return make<WorldCupAuctionsVisit>(cmain())->open();
}

void CUI::leaveWorldCupAuctions()
{
    hideAllDialogs();
    // Removed even if another page is in front, so that going back from there skips the auctions.
    // The menu opens only if the auctions were in view.
    removeBackFn(AUCTIONS);
    if (pageInFront<VWorldCupAuctions>())
        showWorldCupMenu();
}

void CUI::leaveWorldCup()
{
    // Without the menu in the history, no page of the cup was opened from it, and the view stays.
    const auto menu = std::ranges::find(_viewsHistory, MENU, &Shown::operation);
    if (menu == _viewsHistory.end())
        return;
    // Cuts off what was opened after the menu: home, menu, training becomes home, menu. The menu
    // itself stays as the last view.
    _viewsHistory.erase(std::next(menu), _viewsHistory.end());
    hideAllDialogs();
    showLastView();
}

Promise<> CUI::showWorldCupAuction(Ref<WorldCupAuction> auction)
{
    log<CUI>().info("showWorldCupAuction", auction ? auction->country : "");
    // The market is taken by reference for the bids below, while the auction is copied into the
    // callback, which runs after this method has returned.
    auto& market = *cmain().cworldcup->cauctions;
    const auto dialog = getDialog<VWorldCupAuctionDialog>();
    dialog->setup({
        .team = cmain().team,
        .auction = auction,
        .currentAuction = market.currentAuction,
        .price = auction ? auction->firstBid() : 0,
        .bidFn = [&market, auction](double price) -> Promise<> { return market.bid(auction, toInt(price)); },
        .recruiterPointsFn =
            [this, asking = dialog.get()] {
                // The dialog closes before the shop opens. It is captured as a plain pointer, as a
                // counted reference in its own callback would make the dialog own itself.
                hideDialog(asking);
                return showShop("recruiterPoints");
            },
    });
    dialog->resize(AUCTION_DIALOG_W, AUCTION_DIALOG_H);
    return showDialog(dialog, false);
}

Promise<> CUI::showHelpWorldCup()
{
    return showHelp({
        .type = "worldcup.title",
        .groups = std::vector<HelpTopic::Group> { { "worldcup.title",
            { "worldcup.auctions", "worldcup.worldcup", "worldcup.rewards" } } },
    });
}

}
