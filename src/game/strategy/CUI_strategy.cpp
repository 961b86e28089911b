#include "core/Err.h"
#include "core/Lang.h"
#include "core/Promises.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/strategy/CStrategy.h"
#include "game/strategy/VStrategy.h"
#include "game/strategy/VStrategyAdvanced.h"
#include "game/strategy/VStrategyGroupNameDialog.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "game/tutorial/CTutorial.h"

// Who plays where, and by which plans.
namespace game {

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showStrategies(int tab, Ref<Team> team)
{
    log().info("showStrategies");
    const auto side = Side::of(cmain(), team);
    const auto page = getDialog<VStrategy>();
    addBackFn("showStrategies", [=, this] { showStrategies(tab, team); });
    const auto shown = addView(page);
    const auto [club, groups] = co_await page->withLoading(all(side.teams->getMyTeam(), side.plans->getStrategies()));
    page->setup({
        .team = club,
        .strategyGroups = groups,
        .selectStrategyFn =
            [plans = side.plans, shownPage = page.get()](const Ref<StrategyGroup>& group) {
                plans->enableStrategyGroup(group, true);
                shownPage->update();
            },
        .swapPlayersFn =
            [this, teams = side.teams](const Ref<Player>& player1, const Ref<Player>& player2) {
                cmain().ctutorial->next();
                teams->swapPlayers(player1, player2);
            },
        .advancedFn = [=, this] { return showStrategyAdvanced(nullptr, team); },
    });
    co_await shown;
    cmain().ctutorial->strategy(page);
}

Promise<> CUI::showStrategyAdvanced(Ref<StrategyGroup> group, Ref<Team> team)
{
    log().info("showStrategyAdvanced");
    const auto plans = Side::of(cmain(), team).plans;
    const auto page = getDialog<VStrategyAdvanced>();
    addBackFn("showStrategyAdvanced", [=, this] { showStrategyAdvanced(group, team); });
    const auto shown = addView(page);
    const auto groups = co_await page->withLoading(plans->getStrategies());
    // The way back from the editor leads to the plan of the play.
    const auto edit = [=, this](const Ref<Strategy>& strategy) {
        const auto plan = strategy->group.lock();
        addBackFn("showStrategyAdvanced", [=, this] { showStrategyAdvanced(plan, team); });
        showStrategyEditor(strategy, team);
    };
    page->setup({
        .groups = groups,
        .selectedGroup = group ? group : plans->getEnabledFormation(),
        .createGroupFn = [=, this] { return createStrategyGroup(plans); },
        .createStrategyFn =
            [=, this, asking = page.get()](const Ref<StrategyGroup>& plan) {
                createStrategy(plan, team).then(edit).otherwise(asking->life(), [=] { asking->update(); });
            },
        .checkStrategyFn
        = [plans](const Ref<Strategy>& strategy, bool enabled) { plans->enableStrategy(strategy, enabled); },
        .deleteStrategyFn = [=, this](const Ref<Strategy>& strategy) { deleteStrategy(strategy, plans); },
        .deleteGroupFn = [=, this](const Ref<StrategyGroup>& plan) { deleteStrategyGroup(plan, plans); },
        .editStrategyFn = edit,
        .cloneStrategyFn = [=](const Ref<Strategy>& strategy) { edit(plans->createCopy(strategy)); },
        .resetFn =
            [=, this](const Ref<StrategyGroup>& plan) {
                showConfirm(game.lang.t("strategy.action.reset.confirm")).then([=] { plans->resetToDefault(plan); });
            },
        .saveFn = [plans](const Ref<StrategyGroup>& plan) { return Promise<>(plans->saveGroup(plan)); },
        .helpFn = [this] { return showHelpStrategy(); },
    });
    co_await shown;
    cmain().ctutorial->advancedStrategy(*page);
}

Promise<Ref<Strategy>> CUI::createStrategy(Ref<StrategyGroup> group, Ref<Team> team)
{
    return resolvedWith(Side::of(cmain(), team).plans->createStrategy(group));
}

Promise<> CUI::createStrategyGroup(Ref<CStrategy> plans)
{
    const auto page = peekDialog<VStrategyAdvanced>();
    auto group = plans->createStrategyGroup();
    try {
        group = co_await renameStrategyGroup(group);
    } catch (const Failure&) {
        page->update();
        throw;
    }
    co_await page->withLoading(plans->registerStrategyGroup(group));
    page->setup({ .groups = plans->groups, .selectedGroup = group });
}

Promise<Ref<StrategyGroup>> CUI::renameStrategyGroup(Ref<StrategyGroup> group)
{
    log().info("renameStrategyGroup");
    const auto dialog = getDialog<VStrategyGroupNameDialog>();
    const Deferred<Ref<StrategyGroup>> named;
    dialog->isModal = true;
    dialog->setup({ .group = group, .submitFn = [=, this, asking = dialog.get()](const std::string& name) {
                       group->name = name;
                       named.resolve(group);
                       hideDialog(asking);
                   } });
    dialog->resize(promptDialogW, promptDialogH);
    showDialog(dialog, false).then(dialog->life(), [asking = dialog.get()] { asking->focus(); });
    dialog->promise().after([named] { named.reject(Err::CANCELLED); });
    return named.promise();
}

Promise<> CUI::deleteStrategy(Ref<Strategy> strategy, Ref<CStrategy> plans)
{
    if (strategy->isBase())
        co_return co_await deleteStrategyGroup(strategy->group.lock(), plans);
    co_await showConfirm(game.lang.t("strategy.action.delete.confirm", { { "name", strategy->name } }));
    co_await showDeletion(plans->deleteStrategy(strategy), plans);
}

Promise<> CUI::deleteStrategyGroup(Ref<StrategyGroup> group, Ref<CStrategy> plans)
{
    co_await showConfirm(game.lang.t("strategy.formation.delete.confirm", { { "name", group->name } }));
    co_await showDeletion(plans->deleteGroup(group), plans);
}

// The page shows what is left, also when nothing was deleted.
Promise<> CUI::showDeletion(Promise<> deleting, Ref<CStrategy> plans)
{
    const auto page = peekDialog<VStrategyAdvanced>();
    return page->withLoading(deleting).always(life(), [=] { page->setup({ .groups = plans->groups }); });
}

}
