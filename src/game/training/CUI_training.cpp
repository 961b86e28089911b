#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/player/VPlayerDialog.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "game/training/VInfirmary.h"
#include "game/training/VPremiumTraining.h"
#include "game/training/VTraining.h"
#include "game/tutorial/CTutorial.h"

namespace game {

constexpr double INSTANT_DIALOG_W = 560, INSTANT_DIALOG_H = 360;
constexpr double INSTANT_MIN = 1, INSTANT_MAX = 100;
constexpr unsigned MANY_POINTS = 30; // to spend them all at once unasked

static const auto& log() { return Log::using_<CUI>(); }

static bool isRested(const Player& player) { return player.currentEnergy() >= C::ENERGY_AUTO_TRAINING; }

Promise<> CUI::showTraining(Ref<Team> team)
{
    log().info("showTraining");
    const auto page = getDialog<VTraining>();
    addBackFn("showTraining", [=, this] { showTraining(team); });
    const auto shown = addView(page);
    team = co_await page->withLoading(Side::of(cmain(), team).teams->getMyTeam());
    for (const auto& player : team->players)
        player->selected = !player->injured() && isRested(*player);
    page->setup({
        .team = team,
        .trainingTypes = C::TRAINING_TYPES(),
        .trainingFn = [this](unsigned type, const CTeam::Players& players) { return startTraining(type, players); },
        .selectPlayerFn = [this](const Ref<Player>& player) { showPlayer(player); },
        .allocateFn = [this](const CTeam::Players& players) { return allocateTraining(players); },
        .instantTrainingFn = [=, this] { return showInstantTraining(team); },
    });
    co_await shown;
    cmain().ctutorial->training(page);
}

Promise<> CUI::startTraining(unsigned type, std::vector<Ref<Player>> players)
{
    if (players.empty())
        co_return co_await showAlert(game.lang.t("error.training.noPlayer"));
    const auto side = Side::of(cmain(), players.front()->team());
    co_await peekDialog<VTraining>()->withLoading(side.teams->startTraining(type, players));
}

Promise<> CUI::allocateTraining(std::vector<Ref<Player>> players)
{
    const auto side = Side::of(cmain(), players.empty() ? nullptr : players.front()->team());
    if (side.team()->trainingPoint() > MANY_POINTS)
        co_await showConfirm(game.lang.t("training.autoAssign.confirm"));
    co_await peekDialog<VTraining>()->withLoading(side.teams->allocateTrainingPoints(players));
}

Promise<> CUI::showInstantTraining(Ref<Team> team)
{
    log().info("showInstantTraining");
    const auto dialog = getDialog<VPremiumTraining>();
    dialog->setup(
        { .min = INSTANT_MIN, .max = INSTANT_MAX, .trainingFn = [=, this, asking = dialog.get()](unsigned count) {
             Side::of(cmain(), team).teams->premiumTraining(count);
             hideDialog(asking);
         } });
    dialog->resize(INSTANT_DIALOG_W, INSTANT_DIALOG_H);
    return showDialog(dialog, false);
}

Promise<> CUI::showInfirmary()
{
    log().info("showInfirmary");
    const auto page = getDialog<VInfirmary>();
    addBackFn("showInfirmary", [this] { showInfirmary(); });
    const auto shown = addView(page);
    const auto team = co_await page->withLoading(cmain().cteam->getMyTeam());
    for (const auto& player : team->players)
        player->selected = player->injured() || !isRested(*player);
    page->setup({
        .team = team,
        .addHealsFn = [this] { return showShop("heal"); },
        .selectPlayerFn = [this](const Ref<Player>& player) { showPlayer(player, VPlayerDialog::TAB_HEALTH); },
        .healAllFn
        = [this, asking = page.get()](
              const CTeam::Players& players) { return asking->withLoading(cmain().cteam->healPlayers(players)); },
    });
    co_await shown;
}

}
