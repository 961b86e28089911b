/*
 * Opens the dialogs about a player: his sheet with browsing, bidding, selling and release, the
 * choice of another post, the help on his figures, and the news that his quality rose. PlayerVisit
 * drives the sheet: open() fills the page with callbacks, the page calls them, and handlers that
 * wait for the server check which player or auction is shown before they touch the page again.
 * Browsing goes through animateDialogNext(), which slides the dialog out, cleans it up, refills it
 * and slides it back in.
 */
#include "game/C.h"
#include "game/CSound.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/Visit.h"
#include "game/building/CBuilding.h"
#include "game/help/VHelpDialog.h"
#include "game/market/CAuction.h"
#include "game/market/sortOffers.h"
#include "game/player/PlayerCarac.h"
#include "game/player/VPlayerDialog.h"
#include "game/player/VPlayerPostChangeDialog.h"
#include "game/player/VPlayerQualityIncreased.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"

namespace game {

constexpr double POST_DIALOG_W = 500, POST_DIALOG_H = 300;
// Rises in quality are gathered for this long, so that several can share one dialog.
constexpr Millis TOGETHER = 100ms;
constexpr double SLIDE = 100;
constexpr Millis SLIDE_TIME = 250ms;

// The dialog of a player. The arrows lead to the other players of his team or, at an auction, of the list of auctions.
class PlayerVisit : public Visit<VPlayerDialog> {
public:
    using Auctions = std::vector<Ref<Auction>>;

    using Visit::Visit;
    Promise<> open(Ref<Player> player, int tab, Ref<Auction> auction, Auctions auctions);

private:
    void updatePage() override;
    void help() { ui.showHelpPlayer(page.tab()); }
    Promise<> reset(Ref<Player> player);
    void previous() { browse(-1); }
    void next() { browse(1); }
    void browse(int direction);
    Promise<> bid(double price);
    Promise<> release();
    Promise<> sell(double price);
    // Closes the dialog unless the manager has moved on to another player.
    void closeFor(const Ref<Player>& player);

    // The list as it was when the dialog opened. It isn't refreshed, so browse() passes it through
    // stillOffered() at each step.
    Auctions _auctions;
};

Promise<> PlayerVisit::open(Ref<Player> player, int tab, Ref<Auction> auction, Auctions auctions)
{
    _auctions = std::move(auctions);
    const auto team = co_await side.teams->getMyTeam();
    // At an auction the arrows need the list it came from, otherwise a team whose players can be
    // walked through. Without that, both callbacks are null.
    const bool browses = auction ? !_auctions.empty() : bool(player->team());
    const bool sells = side.market && cmain.cbuilding->getAuctionsProduction() > 0;
    page.setup({
        .tab = tab,
        .player = player,
        .auction = auction,
        .team = team,
        .price = auction ? auction->firstBid() : 0,
        .sellPrice = C::AUCTIONS_PRICE(),
        .helpFn = on(&PlayerVisit::help),
        .allocateFn = [teams = side.teams](const Ref<PlayerCarac>& carac) { teams->allocateTrainingPoint(carac); },
        .postFn = [&screens = ui](const Ref<Player>& shown) { screens.showPlayerPostChange(shown); },
        .saveFn = [teams = side.teams](const Ref<Player>& shown) { teams->savePlayer(shown); },
        .resetFn = on(&PlayerVisit::reset),
        .prevPlayerFn = browses ? Action(on(&PlayerVisit::previous)) : nullptr,
        .nextPlayerFn = browses ? Action(on(&PlayerVisit::next)) : nullptr,
        .addHealsFn = toShop("heal"),
        .healFn = [teams = side.teams](const Ref<Player>& shown, int heals) { return teams->healPlayer(shown, heals); },
        .addRecruiterPointsFn = toShop("recruiterPoints"),
        .bidFn = on(&PlayerVisit::bid),
        .deleteFn = on(&PlayerVisit::release),
        .sellFn = sells ? VPlayerOfferComponent::Offer(on(&PlayerVisit::sell)) : nullptr,
    });
    watchReloads();
    // Energy is computed from the clock, so it changes without news from the server. The signal
    // makes the dialog draw its figures again.
    eachMinute([this] { page.player()->signalUpdated.dispatch(); });
    G::theme().dialogAutoSize(page);
    co_await ui.showDialog(page, false);
    cmain.ctutorial->player(page);
}

// Closes the dialog if the player has left the club.
void PlayerVisit::updatePage()
{
    const auto player = page.player();
    const auto team = player->team();
    // Players at auctions are exempt, and so are those of other clubs, whose sheets may stay open
    // whatever their team's list says.
    if (!page.auction() && team && team->me && !std::ranges::count(team->players, player))
        closeFor(player);
}

Promise<> PlayerVisit::reset(Ref<Player> player)
{
    co_await confirm(cmain.lang.t("strategy.action.reset.confirm"));
    // The reset changes the player object itself, so it has to come before savePlayer(), which
    // sends that same object.
    side.teams->resetStrategyCaracs(*player);
    co_await side.teams->savePlayer(player);
}

void PlayerVisit::browse(int direction)
{
    log<CUI>().info("showNextPlayer");
    // Fields left out here keep their values in the dialog, such as the callbacks and the tab. The
    // auction is the exception: setup() clears it, which suits the branch for a team.
    VPlayerDialog::Data next;
    if (const auto& auction = page.auction()) {
        const auto other = VBrowseDialog::neighbour(stillOffered(_auctions, auction), auction, direction);
        next = { .player = other->player, .auction = other, .price = other->firstBid() };
    } else {
        // The player may have left the club since the dialog opened.
        const auto team = page.player()->team();
        if (!team || team->players.empty())
            return;
        next = { .player = VBrowseDialog::neighbour(team->players, page.player(), direction) };
    }
    // The data is copied into the callback, because that runs after this method has returned, when
    // the old player has slid out of view.
    ui.animateDialogNext(page, [&shown = page, next] { shown.setup(next); }, direction > 0);
}

Promise<> PlayerVisit::bid(double price)
{
    const auto auction = co_await side.market->bid(page.auction(), toInt(price));
    // The manager may have browsed on while the bid was under way, and then the reply must not
    // replace what the page shows. The auction is passed again because setup() would clear it if
    // it were left out.
    if (auction && auction == page.auction())
        page.setup({ .auction = auction, .price = auction->firstBid() });
}

Promise<> PlayerVisit::release()
{
    // Kept from before the waits, since page.player() may be someone else when they end.
    // closeFor() then compares the two.
    const auto player = page.player();
    co_await confirm(cmain.lang.t("auction.action.delete.confirm"));
    co_await side.teams->deletePlayer(player);
    closeFor(player);
}

Promise<> PlayerVisit::sell(double price)
{
    const auto player = page.player();
    const Value cost = C::AUCTIONS_PRICE();
    const auto& lang = cmain.lang;
    // The same limit as in retireNextSeason(): with a maximum age of 35, a player of 34 is
    // refused.
    if (player->age >= C::PLAYER_MAX_AGE() - 1)
        co_return co_await ui.showAlert(lang.t("error.auctions.willRetire"));
    if (player->quality() < C::AUCTIONS_QUALITY_MIN())
        co_return co_await ui.showAlert(lang.t("error.auctions.qualityTooLow", Value::record({ { "price", cost } })));
    // The cost of holding the auction comes from the configuration. It is separate from the price
    // passed to createAuction().
    co_await confirm(lang.t("auction.action.sell.confirm", Value::record({ { "cost", cost } })));
    co_await side.market->createAuction(player, toInt(price));
    closeFor(player);
}

void PlayerVisit::closeFor(const Ref<Player>& player)
{
    if (page.player() == player)
        ui.hideDialog(page);
}

Promise<> CUI::showPlayer(Ref<Player> player, int tab, Ref<Auction> auction, std::vector<Ref<Auction>> auctions)
{
    log<CUI>().info("showPlayer");
    return make<PlayerVisit>(cmain(), Side::of(cmain(), player->team()))->open(player, tab, auction, auctions);
}

// Moves the dialog out to one side while it fades, and brings it back from the other side with new
// contents. With a screen 800 wide, a dialog 500 wide and left set, x goes from 150 to 50, jumps
// to 250 and returns to 150.
void CUI::animateDialogNext(VMiniGameDialog& dialog, Fn<void()> fill, bool left)
{
    const double x = half(width() - dialog.w());
    const double aside = left ? -SLIDE : SLIDE;
    // The animation ends with the dialog's background, so that a closed dialog doesn't slide on.
    const auto startSlide = [this, &dialog]() -> Scope& {
        dialog.signalBackground.listen(dialog.life(), [this] { _slide.end(); });
        return _slide;
    };
    // Touches stay off until the second slide is complete, so that no tap reaches a dialog that is
    // half way between two players.
    dialog.setTouchable(false);
    tween(startSlide(), dialog, SLIDE_TIME)
        .to(ALPHA, 0)
        .to(X, x + aside)
        .ease(sineIn)
        .onComplete([=, &dialog](Animation&) {
            dialog.setX(x - aside);
            // This has to come before fill(). The player dialog saves unsaved settings in
            // cleanup() for the player it still holds, while setup() replaces him and drops the
            // mark for unsaved changes.
            dialog.cleanup();
            fill();
            tween(startSlide(), dialog, SLIDE_TIME)
                .to(ALPHA, 1)
                .to(X, x)
                .ease(sineOut)
                .onComplete([&dialog](Animation&) { dialog.setTouchable(true); });
        });
}

Promise<> CUI::showPlayerPostChange(Ref<Player> player)
{
    log<CUI>().info("showPlayerPostChange");
    const auto dialog = getDialog<VPlayerPostChangeDialog>();
    // The callback gets a plain pointer to the dialog. With a counted reference, the dialog would
    // own itself through its own callback.
    dialog->setup({ .player = player, .saveFn = [=, this, asking = dialog.get()](const std::string& post) {
                       Side::of(cmain(), player->team()).teams->changePlayerPost(player, post);
                       hideDialog(asking);
                   } });
    dialog->resize(POST_DIALOG_W, POST_DIALOG_H);
    return showDialog(dialog, false);
}

Promise<> CUI::showHelpPlayer(int tab)
{
    log<CUI>().info("showHelpPlayer");
    // Generic because the general figures are a fixed array of C strings, while the skills come
    // from the configuration as values.
    const auto texts = [](const auto& names) {
        std::vector<std::string> fields;
        for (const auto& name : names)
            fields.push_back("player.carac." + Value(name).toText());
        return fields;
    };
    std::vector<HelpTopic::Group> groups { { "player.carac.general", texts(C::GENERAL_CARACS) },
        { "player.carac.attack", texts(C::ATTACK_CARACS().items()) },
        { "player.carac.defense", texts(C::DEFENSE_CARACS().items()) },
        { "player.carac.physical", texts(C::OTHER_CARACS().items()) } };
    // The groups follow the order of the dialog's first tabs, where the one for strategy is
    // likewise missing if no settings are configured.
    if (!C::STRATEGY_CARACS().items().empty())
        groups.push_back({ "player.carac.strategy", texts(C::STRATEGY_CARACS().items()) });
    cmain().ctutorial->learn("helpPlayer");
    // The tabs for health and auction come after the groups and have no help of their own. With
    // five groups, tab 5 therefore opens the first one.
    return showHelp({
        .type = "help.player.carac.title",
        .groups = groups,
        .tab = tab < int(groups.size()) ? tab : 0,
        .translationVars = PlayerCarac::helpParams(),
    });
}

// Collects players and shows the news after a short delay. One player is named in the dialog; for
// two or more, null is passed on instead.
void CUI::stackPlayerQualityIncreased(const Ref<Player>& player)
{
    _playerStack.push_back(player);
    _onQuality = delayedCall(life(), TOGETHER, [this] {
        // Taking the list and leaving an empty one behind lets the next rise start a new batch.
        const auto better = std::exchange(_playerStack, {});
        showPlayerQualityIncreased(better.size() == 1 ? better[0] : nullptr);
    });
}

void CUI::showPlayerQualityIncreased(const Ref<Player>& player)
{
    log<CUI>().info("showPlayerQualityIncreased");
    // Since the call is delayed, it may come when there is no root to show a dialog on. The news
    // is then dropped, without a sound.
    if (!root())
        return;
    const auto dialog = theme().createDialog<VPlayerQualityIncreased>();
    dialog->setup({ .player = player });
    dialog->resize(promptDialogW, promptDialogH);
    cmain().csounds->playWhoosh();
    showDialog(dialog, true);
}

}
