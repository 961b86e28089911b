#include "core/Promises.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/help/VHelpDialog.h"
#include "game/shell/VMain.h"
#include "game/team/CTeam.h"
#include "game/worldcup/CWorldCup.h"
#include "game/worldcup/CWorldCupAuctions.h"
#include "game/worldcup/VWorldCupAuctionDialog.h"
#include "game/worldcup/VWorldCupAuctions.h"
#include "game/worldcup/VWorldCupMenu.h"

#include <algorithm>

// The world cup, and the auctions of its national teams before it.
namespace game {

constexpr double AUCTION_DIALOG_W = 450, AUCTION_DIALOG_H = 510;
constexpr auto MENU = "showWorldCupMenu", AUCTIONS = "showWorldCupAuctions";
constexpr auto BACKGROUND = "background_worldcup";

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showWorldCupMenu()
{
    log().info("showWorldCupMenu");
    const auto background = G::assets().loadAtlas(BACKGROUND);
    co_await (_page ? _page->withLoading(background) : background);
    const auto page = getDialog<VWorldCupMenu>();
    addBackFn(MENU, [this] { showWorldCupMenu(); });
    const auto shown = addView(page);
    auto& cup = *cmain().cworldcup;
    const auto worldcup = co_await page->withLoading(cup.getWorldCup());
    if (!worldcup) {
        removeBackFn(MENU);
        co_return co_await showWorldCupAuctions();
    }
    const auto& lang = game.lang;
    page->setup({
        .items = std::vector<VMenuItem::Data> {
            { lang.t("strategy.title"), "menu_strategy", [this, &cup] { return showStrategies(0, cup.team); } },
            { lang.t("building.type.training.name"), "menu_training", [this, &cup] { return showTraining(cup.team); } },
            { lang.t("league.matches.title"), "menu_schedule", [this, &cup] { return showHCup(cup.team); } },
        },
        .helpFn = [this] { return showHelpWorldCup(); },
        .leaveFn = worldcup->canLeave && worldcup->finished() ? Action([this] { return leaveWorldCup(); }) : nullptr,
    });
    co_await shown;
}

Promise<> CUI::leaveWorldCup()
{
    co_await peekDialog<VWorldCupMenu>()->withLoading(cmain().cworldcup->leaveWorldCup());
    backToLastView();
}

void CUI::autoWorldCupBackground()
{
    const bool inCup = std::ranges::any_of(
        _viewsHistory, [](const Shown& shown) { return shown.operation == MENU || shown.operation == AUCTIONS; });
    main->background.setTexture(G::theme().texture("dialog_background", inCup ? BACKGROUND : "background"));
}

Promise<> CUI::showWorldCupAuctions()
{
    log().info("showWorldCupAuctions");
    auto& market = *cmain().cworldcup->cauctions;
    const auto page = getDialog<VWorldCupAuctions>();
    addBackFn(AUCTIONS, [this] { showWorldCupAuctions(); });
    const auto shown = addView(page);
    const auto [team, auctions] = co_await page->withLoading(all(cmain().cteam->getMyTeam(), market.loadAuctions()));
    page->setup({
        .team = team,
        .auctions = auctions,
        .lastTime = market.lastTime,
        .rewards = market.rewards,
        .selectFn = [this](const Ref<WorldCupAuction>& auction) { showWorldCupAuction(auction); },
        .recruiterPointsFn = [this] { return showShop("recruiterPoints"); },
        .helpFn = [this] { return showHelpWorldCup(); },
    });
    market.startPollingWith(
        [open = page.get()](const CWorldCupAuctions::Auctions& fresh) { open->setupAuctions(fresh); });
    page->signalHide.listenOnce(life(), [&market] { market.stopPolling(); });
    co_await shown;
}

void CUI::leaveWorldCupAuctions()
{
    hideAllDialogs();
    removeBackFn(AUCTIONS);
    if (_page && _page == peekDialog<VWorldCupAuctions>())
        showWorldCupMenu();
}

Promise<> CUI::showWorldCupAuction(Ref<WorldCupAuction> auction)
{
    log().info("showWorldCupAuction", auction ? auction->country : "");
    auto& market = *cmain().cworldcup->cauctions;
    const auto dialog = getDialog<VWorldCupAuctionDialog>();
    dialog->setup({
        .team = cmain().team,
        .auction = auction,
        .currentAuction = market.currentAuction,
        .price = !auction              ? 0
            : isSet(auction->valueMax) ? auction->valueMax
                                       : auction->value + 1,
        .bidFn = [&market, auction](double price) -> Promise<> { return market.bid(auction, toInt(price)); },
        .recruiterPointsFn = [this] { return showShop("recruiterPoints"); },
    });
    dialog->resize(AUCTION_DIALOG_W, AUCTION_DIALOG_H);
    return showDialog(dialog, false);
}

Promise<> CUI::showHelpWorldCup()
{
    return VHelpDialog::show({
        .type = "worldcup.title",
        .groups = std::vector<VHelpDialog::Group> { { "worldcup.title",
            { "worldcup.auctions", "worldcup.worldcup", "worldcup.rewards" } } },
    });
}

}
