#include "game/C.h"
#include "game/Visit.h"
#include "game/player/VPlayerDialog.h"
#include "game/team/CTeam.h"
#include "game/training/VInfirmary.h"
#include "game/training/VPremiumTraining.h"
#include "game/training/VTraining.h"
#include "game/tutorial/CTutorial.h"

namespace game {

constexpr double INSTANT_DIALOG_W = 560, INSTANT_DIALOG_H = 360;
constexpr double INSTANT_MIN = 1, INSTANT_MAX = 100;
constexpr unsigned MANY_POINTS = 30; // more training points than this are only spent at once after a question

static bool isRested(const Player& player) { return player.currentEnergy() >= C::ENERGY_AUTO_TRAINING; }

// The page on which the manager trains his squad. Players who are fit enough are marked at first.
class TrainingVisit : public Visit<VTraining> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    Promise<> train(unsigned type, CTeam::Players players);
    Promise<> allocate(CTeam::Players players);
    Promise<> buy() { return ui.showInstantTraining(side.team()); }
    // Reloads the team, whose players have new training points.
    void showTrained() { cmain.creload->reload(Area::Team, side); }
};

Promise<> TrainingVisit::open()
{
    const auto team = co_await enter(side.teams->getMyTeam());
    for (const auto& player : team->players)
        player->selected = !player->injured() && isRested(*player);
    page.setup({
        .team = team,
        .trainingTypes = C::TRAINING_TYPES(),
        .trainingFn = on(&TrainingVisit::train),
        .selectPlayerFn = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player); },
        .allocateFn = on(&TrainingVisit::allocate),
        .instantTrainingFn = on(&TrainingVisit::buy),
        .endFn = on(&TrainingVisit::showTrained),
    });
    eachMinute([this] { page.update(); });
    co_await arrived;
    cmain.ctutorial->training(page);
}

Promise<> TrainingVisit::train(unsigned type, CTeam::Players players)
{
    if (players.empty())
        co_return co_await ui.showAlert(cmain.lang.t("error.training.noPlayer"));
    cmain.ctutorial->learn("training"); // a lesson that comes only now would ask for another training
    co_await page.withLoading(side.teams->startTraining(type, players), 0ms);
}

// If no marked player has points to spend, as when a match has tired the others, offers to spend those of all.
Promise<> TrainingVisit::allocate(CTeam::Players players)
{
    const auto team = side.team();
    const bool hasPoints = team->hasTrainingPoints(players);
    if (!hasPoints || team->trainingPoint() > MANY_POINTS)
        co_await confirm(cmain.lang.t("training.autoAssign.confirm"));
    co_await page.withLoading(side.teams->allocateTrainingPoints(hasPoints ? players : team->players));
}

Promise<> CUI::showTraining(Ref<Team> team)
{
    log<CUI>().info("showTraining");
    addBackFn("showTraining", [=, this] { showTraining(team); });
    return make<TrainingVisit>(cmain(), Side::of(cmain(), team))->open();
}

Promise<> CUI::showInstantTraining(Ref<Team> team)
{
    log<CUI>().info("showInstantTraining");
    const auto dialog = getDialog<VPremiumTraining>();
    dialog->setup(
        { .min = INSTANT_MIN, .max = INSTANT_MAX, .trainingFn = [=, this, asking = dialog.get()](unsigned count) {
             Side::of(cmain(), team).teams->premiumTraining(count);
             hideDialog(asking);
         } });
    dialog->resize(INSTANT_DIALOG_W, INSTANT_DIALOG_H);
    return showDialog(dialog, false);
}

// The page on which the manager heals his players. Players who need it most are marked at first.
class InfirmaryVisit : public Visit<VInfirmary> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    Promise<> heal(CTeam::Players players);
};

Promise<> InfirmaryVisit::open()
{
    const auto team = co_await enter(side.teams->getMyTeam());
    for (const auto& player : team->players)
        player->selected = player->injured() || !isRested(*player);
    page.setup({
        .team = team,
        .addHealsFn = [&screens = ui] { return screens.showShop("heal"); },
        .selectPlayerFn
        = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player, VPlayerDialog::TAB_HEALTH); },
        .healAllFn = on(&InfirmaryVisit::heal),
    });
    eachMinute([this] { page.update(); });
    co_await arrived;
}

// The page is only covered once the manager has bought what he lacks, as that covers the screen.
Promise<> InfirmaryVisit::heal(CTeam::Players players)
{
    co_await side.teams->hasHeals(Team::neededHeals(players));
    co_await page.withLoading(side.teams->healPlayers(players));
}

Promise<> CUI::showInfirmary()
{
    log<CUI>().info("showInfirmary");
    addBackFn("showInfirmary", [this] { showInfirmary(); });
    return make<InfirmaryVisit>(cmain())->open();
}

}
