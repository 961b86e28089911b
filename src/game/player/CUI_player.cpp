#include "game/C.h"
#include "game/CMain.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/help/VHelpDialog.h"
#include "game/market/CAuction.h"
#include "game/player/VPlayerDialog.h"
#include "game/player/VPlayerPostChangeDialog.h"
#include "game/player/VPlayerQualityIncreased.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"
#include "runtime/Box.h"

namespace game {

constexpr double POST_DIALOG_W = 500, POST_DIALOG_H = 300;
constexpr Millis TOGETHER = 100ms;
constexpr double SLIDE = 100;
constexpr Millis SLIDE_TIME = 250ms;

static const auto& log() { return Log::using_<CUI>(); }

static double priceOf(const Auction& auction) { return isSet(auction.valueMax) ? auction.valueMax : auction.value + 1; }

Promise<> CUI::showPlayer(Ref<Player> player, int tab, Ref<Auction> auction, std::vector<Ref<Auction>> auctions)
{
    log().info("showPlayer");
    auto& cteam = teamsOf(player->team());
    const auto dialog = getDialog<VPlayerDialog>();
    const auto team = co_await cteam.getMyTeam();
    const bool canBrowse = !auction || !auctions.empty();
    const auto browse = [=, this](int direction) -> Action {
        if (!canBrowse)
            return nullptr;
        return [=, this] { showNeighbour(direction, auctions); };
    };
    const bool sells = cmain().cbuilding->getAuctionsProduction() > 0;
    dialog->setup({
        .tab = tab,
        .player = player,
        .auction = auction,
        .team = team,
        .price = auction ? priceOf(*auction) : 0,
        .sellPrice = C::AUCTIONS_PRICE(),
        .helpFn = [this] { return showHelpPlayer(peekDialog<VPlayerDialog>()->tab()); },
        .allocateFn = [&cteam](const Ref<PlayerCarac>& carac) { cteam.allocateTrainingPoint(carac); },
        .postFn = [this](const Ref<Player>& shown) { showPlayerPostChange(shown); },
        .saveFn = [&cteam](const Ref<Player>& shown) { cteam.savePlayer(shown); },
        .resetFn =
            [this, &cteam](const Ref<Player>& shown) {
                showConfirm(game.lang.t("strategy.action.reset.confirm")).then([&cteam, shown] {
                    cteam.resetStrategyCaracs(*shown);
                });
            },
        .prevPlayerFn = browse(-1),
        .nextPlayerFn = browse(1),
        .addHealsFn =
            [this] {
                hideDialog(peekDialog<VPlayerDialog>());
                return showShop("heal");
            },
        .healFn = [&cteam](const Ref<Player>& shown, int heals) { return cteam.healPlayer(shown, heals); },
        .addRecruiterPointsFn =
            [this] {
                hideDialog(peekDialog<VPlayerDialog>());
                return showShop("recruiterPoints");
            },
        .bidFn = [this](double price) { return bidForPlayer(price); },
        .deleteFn = [this] { return releasePlayer(peekDialog<VPlayerDialog>()->player()); },
        .sellFn = sells ? VPlayerOfferComponent::Offer(
                      [this](double price) { return sellPlayer(peekDialog<VPlayerDialog>()->player(), price); })
                        : nullptr,
    });
    theme().dialogAutoSize(*dialog);
    co_await showDialog(dialog, false);
    cmain().ctutorial->player(*dialog);
}

void CUI::showNeighbour(int direction, const std::vector<Ref<Auction>>& auctions)
{
    log().info("showNextPlayer");
    const auto dialog = peekDialog<VPlayerDialog>();
    if (const auto& auction = dialog->auction()) {
        const auto next = VBrowseDialog::neighbour(auctions, auction, direction);
        return animateDialogNext(
            *dialog,
            [shown = dialog.get(), next] {
                shown->setup({ .player = next->player, .auction = next, .price = priceOf(*next) });
            },
            direction > 0);
    }
    const auto next = VBrowseDialog::neighbour(dialog->player()->team()->players, dialog->player(), direction);
    animateDialogNext(
        *dialog, [shown = dialog.get(), next] { shown->setup({ .player = next }); }, direction > 0);
}

void CUI::animateDialogNext(VMiniGameDialog& dialog, Fn<void()> fill, bool left)
{
    const double x = half(width() - dialog.w());
    const double aside = left ? -SLIDE : SLIDE;
    dialog.setTouchable(false);
    tween(dialog, SLIDE_TIME).to(ALPHA, 0).to(X, x + aside).ease(sineIn).onComplete([=, &dialog](Animation&) {
        dialog.setX(x - aside);
        dialog.cleanup();
        fill();
        tween(dialog, SLIDE_TIME).to(ALPHA, 1).to(X, x).ease(sineOut).onComplete([&dialog](Animation&) {
            dialog.setTouchable(true);
        });
    });
}

Promise<> CUI::releasePlayer(Ref<Player> player)
{
    co_await showConfirm(game.lang.t("auction.action.delete.confirm"));
    co_await cmain().cteam->deletePlayer(player);
    hideDialog(peekDialog<VPlayerDialog>());
}

Promise<> CUI::sellPlayer(Ref<Player> player, double price)
{
    const Value cost = C::AUCTIONS_PRICE();
    if (player->age >= C::PLAYER_MAX_AGE() - 1)
        co_return co_await showAlert(game.lang.t("error.auctions.willRetire"));
    if (player->quality() < C::AUCTIONS_QUALITY_MIN())
        co_return co_await showAlert(game.lang.t("error.auctions.qualityTooLow", Value::record({ { "price", cost } })));
    co_await showConfirm(game.lang.t("auction.action.sell.confirm", Value::record({ { "cost", cost } })));
    co_await cmain().cauction->createAuction(player, toInt(price));
    hideDialog(peekDialog<VPlayerDialog>());
}

Promise<> CUI::bidForPlayer(double price)
{
    const auto dialog = peekDialog<VPlayerDialog>();
    const auto auction = co_await cmain().cauction->bid(dialog->auction(), toInt(price));
    if (auction && auction == dialog->auction())
        dialog->setup({ .auction = auction, .price = priceOf(*auction) });
}

Promise<> CUI::showPlayerPostChange(Ref<Player> player)
{
    log().info("showPlayerPostChange");
    const auto dialog = getDialog<VPlayerPostChangeDialog>();
    dialog->setup({ .player = player, .saveFn = [=, this, asking = dialog.get()](const std::string& post) {
                       teamsOf(player->team()).changePlayerPost(player, post);
                       hideDialog(asking);
                   } });
    dialog->resize(POST_DIALOG_W, POST_DIALOG_H);
    return showDialog(dialog, false);
}

Promise<> CUI::showHelpPlayer(int tab)
{
    log().info("showHelpPlayer");
    const auto texts = [](const auto& names) {
        std::vector<std::string> fields;
        for (const auto& name : names)
            fields.push_back("player.carac." + labelOf(boxed(name)));
        return fields;
    };
    std::vector<VHelpDialog::Group> groups { { "player.carac.general", texts(C::GENERAL_CARACS) },
        { "player.carac.attack", texts(C::ATTACK_CARACS().items()) },
        { "player.carac.defense", texts(C::DEFENSE_CARACS().items()) },
        { "player.carac.physical", texts(C::OTHER_CARACS().items()) } };
    if (!C::STRATEGY_CARACS().items().empty())
        groups.push_back({ "player.carac.strategy", texts(C::STRATEGY_CARACS().items()) });
    cmain().ctutorial->learn("helpPlayer");
    return VHelpDialog::show({
        .type = "help.player.carac.title",
        .groups = groups,
        .tab = tab < int(groups.size()) ? tab : 0,
    });
}

void CUI::stackPlayerQualityIncreased(const Ref<Player>& player)
{
    _playerStack.push_back(player);
    _onQuality = delayedCall(life(), TOGETHER, [this] {
        const auto better = std::exchange(_playerStack, {});
        showPlayerQualityIncreased(better.size() == 1 ? better[0] : nullptr);
    });
}

void CUI::showPlayerQualityIncreased(const Ref<Player>& player)
{
    log().info("showPlayerQualityIncreased");
    if (!root())
        return;
    const auto dialog = theme().createDialog<VPlayerQualityIncreased>();
    dialog->setup({ .player = player });
    dialog->resize(promptDialogW, promptDialogH);
    cmain().csounds->playWhoosh();
    showDialog(dialog, true);
}

}
