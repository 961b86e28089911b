/*
 * Opens the pages on which a manager works with his game plans: the line-up, the list of plans
 * with their plays, and the dialog that names a plan. The functions that open a page first
 * register a back function with the same arguments, then start a visit for the club's side. The
 * visit loads the plans, sets up the page with callbacks, and shows the tutorial once the page has
 * arrived. The callbacks leave each change to `side.plans` or `side.teams` and then show the
 * result, while plays are drawn in the separate editor.
 */
#include "core/Lang.h"
#include "core/Promises.h"
#include "game/Visit.h"
#include "game/strategy/CStrategy.h"
#include "game/strategy/VStrategy.h"
#include "game/strategy/VStrategyAdvanced.h"
#include "game/strategy/VStrategyGroupNameDialog.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"

namespace game {

// The page on which the manager places his players, in other sports. USCUI::showStrategies() opens that of American
// football.
class LineUpVisit : public Visit<VStrategy> {
public:
    using Visit::Visit;
    Promise<Ref<VStrategy>> open();

private:
    void updatePage() override { page.setup({ .strategyGroups = side.plans->groups }); }
    void choose(const Ref<StrategyGroup>& plan);
    void swap(const Ref<Player>& player1, const Ref<Player>& player2);
    Promise<> showPlans() { return ui.showStrategyAdvanced(nullptr, side.team()); }
};

Promise<Ref<VStrategy>> LineUpVisit::open()
{
    // The page is set up only when both the team and the plans are there. getStrategies() loads
    // the plans only if they are out of date.
    const auto [team, plans] = co_await enter(all(side.teams->getMyTeam(), side.plans->getStrategies()));
    page.setup({
        .team = team,
        .strategyGroups = plans,
        .selectStrategyFn = on(&LineUpVisit::choose),
        .selectPlayerFn = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player); },
        .swapPlayersFn = on(&LineUpVisit::swap),
        .advancedFn = on(&LineUpVisit::showPlans),
    });
    eachMinute([this] { page.update(); });
    // The tutorial waits for this, and so does the caller: the promise of showStrategies()
    // resolves with the page only after `arrived`.
    co_await arrived;
    cmain.ctutorial->strategy(page);
    co_return &page;
}

void LineUpVisit::choose(const Ref<StrategyGroup>& plan)
{
    // The result is not awaited, so the page is updated before the call has ended.
    side.plans->enableStrategyGroup(plan, true);
    page.update();
}

void LineUpVisit::swap(const Ref<Player>& player1, const Ref<Player>& player2)
{
    cmain.ctutorial->next();
    side.teams->swapPlayers(player1, player2);
}

Promise<Ref<VStrategy>> CUI::showStrategies(int tab, Ref<Team> team)
{
    log<CUI>().info("showStrategies");
    addBackFn("showStrategies", [=, this] { showStrategies(tab, team); });
    return make<LineUpVisit>(cmain(), Side::of(cmain(), team))->open();
}

// The page with the club's game plans and their plays.
class PlansVisit : public Visit<VStrategyAdvanced> {
public:
    using Visit::Visit;
    // Opens the page at the given plan, or at the enabled one.
    Promise<> open(Ref<StrategyGroup> first);

private:
    void updatePage() override;
    Promise<> createPlan();
    Promise<> createPlay(Ref<StrategyGroup> plan);
    // Needs no update or wait here: enableStrategy() shows the change at once and undoes it if the
    // call fails.
    void enable(const Ref<Strategy>& play, bool enabled) { side.plans->enableStrategy(play, enabled); }
    Promise<> deletePlan(Ref<StrategyGroup> plan);
    Promise<> deletePlay(Ref<Strategy> play);
    Promise<> showRemaining(Promise<> deleting);
    void edit(const Ref<Strategy>& play);
    // The copy is unsaved until the editor saves it, so a manager who leaves without saving adds
    // no play to the plan.
    void copy(const Ref<Strategy>& play) { edit(side.plans->createCopy(play)); }
    Promise<> reset(Ref<StrategyGroup> plan);

    // The list that open() or updatePage() noted last, with which updatePage() compares the
    // current one.
    CStrategy::Groups _plans;
};

// Only a changed list is shown again, since setting up the page also sends settings that the server has refused before.
void PlansVisit::updatePage()
{
    // std::exchange() notes the new list and returns the former one for the comparison. Plans stay
    // the same objects when they are loaded again, so only an added, removed or moved plan counts:
    // [A, B] loaded again as [A, B] changes nothing, while [A, B, C] sets up the page.
    if (std::exchange(_plans, side.plans->groups) != side.plans->groups)
        page.setup({ .groups = _plans });
}

Promise<> PlansVisit::open(Ref<StrategyGroup> first)
{
    // Also noted in `_plans`, or the first updatePage() would take the list for a changed one and
    // set up the page again.
    const auto groups = _plans = co_await enter(side.plans->getStrategies());
    page.setup({
        .groups = groups,
        .selectedGroup = first ? first : side.plans->getEnabledFormation(),
        .createGroupFn = on(&PlansVisit::createPlan),
        .createStrategyFn = on(&PlansVisit::createPlay),
        .checkStrategyFn = on(&PlansVisit::enable),
        .deleteStrategyFn = on(&PlansVisit::deletePlay),
        .deleteGroupFn = on(&PlansVisit::deletePlan),
        .editStrategyFn = on(&PlansVisit::edit),
        .cloneStrategyFn = on(&PlansVisit::copy),
        .resetFn = on(&PlansVisit::reset),
        // Called when the page closes, too.
        .saveFn = [plans = side.plans](const Ref<StrategyGroup>& plan) { plans->saveGroup(plan); },
        .helpFn = [&screens = ui] { return screens.showHelpStrategy(); },
    });
    co_await arrived;
    cmain.ctutorial->advancedStrategy(page);
}

// If the manager cancels or the server refuses the plan, the page shows the former plan again.
Promise<> PlansVisit::createPlan()
{
    // The new plan exists only here until registerStrategyGroup() saves it, so a cancelled dialog
    // leaves nothing to delete.
    auto plan = side.plans->createStrategyGroup();
    try {
        plan = co_await ui.renameStrategyGroup(plan);
        co_await page.withLoading(side.plans->registerStrategyGroup(plan));
    } catch (const Failure&) {
        page.update();
        throw;
    }
    // Selects the new plan explicitly, since it need not be the enabled one.
    page.setup({ .groups = side.plans->groups, .selectedGroup = plan });
}

Promise<> PlansVisit::createPlay(Ref<StrategyGroup> plan)
{
    Ref<Strategy> play;
    try {
        play = co_await ui.createStrategy(plan, side.team());
    } catch (const Failure&) {
        // The failure is passed on after the update. If it were swallowed, edit() would be called
        // with a null play.
        page.update();
        throw;
    }
    edit(play);
}

Promise<> PlansVisit::deletePlay(Ref<Strategy> play)
{
    const auto plan = play->group.lock();
    // A formation takes its plan with it, too. deletePlan() asks its own question, so the manager
    // confirms once, and reads the name of the plan instead of that of the play.
    if (play->isBase() || (plan && plan->strategies.size() == 1)) // the only play takes its plan with it
        co_return co_await deletePlan(plan);
    co_await confirm(cmain.lang.t("strategy.action.delete.confirm", { { "name", play->name } }));
    // The deletion starts here, after the confirmation. showRemaining() receives the running
    // promise and only follows it.
    co_await showRemaining(side.plans->deleteStrategy(play));
}

Promise<> PlansVisit::deletePlan(Ref<StrategyGroup> plan)
{
    co_await confirm(cmain.lang.t("strategy.formation.delete.confirm", { { "name", plan->title() } }));
    page.save(); // otherwise the page would save settings changed just now when their plan is gone
    co_await showRemaining(side.plans->deleteGroup(plan));
}

// Shows the remaining plans, also if the deletion fails.
Promise<> PlansVisit::showRemaining(Promise<> deleting)
{
    return page.withLoading(deleting).always(life(), [this] { page.setup({ .groups = side.plans->groups }); });
}

// Leaving the editor leads back to the plan of the play.
void PlansVisit::edit(const Ref<Strategy>& play)
{
    const auto team = side.team();
    // The function keeps the plan itself, as the play has only a weak reference to it. It is
    // registered before showStrategyEditor() adds the back function of the editor.
    ui.addBackFn("showStrategyAdvanced",
        [&screens = ui, plan = play->group.lock(), team] { screens.showStrategyAdvanced(plan, team); });
    ui.showStrategyEditor(play, team);
}

Promise<> PlansVisit::reset(Ref<StrategyGroup> plan)
{
    co_await confirm(cmain.lang.t("strategy.action.reset.confirm"));
    // This changes the plan only in memory. The page has to save afterwards for the standard
    // values to reach the server.
    side.plans->resetToDefault(plan);
    page.save();
}

Promise<> CUI::showStrategyAdvanced(Ref<StrategyGroup> group, Ref<Team> team)
{
    log<CUI>().info("showStrategyAdvanced");
    addBackFn("showStrategyAdvanced", [=, this] { showStrategyAdvanced(group, team); });
    return make<PlansVisit>(cmain(), Side::of(cmain(), team))->open(group);
}

Promise<Ref<Strategy>> CUI::createStrategy(Ref<StrategyGroup> group, Ref<Team> team)
{
    // No dialog is needed to create a play, so the promise has already resolved when createPlay()
    // awaits it.
    return resolvedWith(Side::of(cmain(), team).plans->createStrategy(group));
}

Promise<Ref<StrategyGroup>> CUI::renameStrategyGroup(Ref<StrategyGroup> group)
{
    log<CUI>().info("renameStrategyGroup");
    const auto dialog = getDialog<VStrategyGroupNameDialog>();
    dialog->isModal = true;
    return ask<Ref<StrategyGroup>>(dialog, [&](auto answer) {
        // `submitFn` runs after this function has returned, so it holds copies of `group` and
        // `answer`. It writes the name into the given plan and answers with that same object,
        // before anything is saved.
        dialog->setup({ .group = group, .submitFn = [=](const std::string& name) {
                           group->name = name;
                           answer(group);
                       } });
        dialog->resize(promptDialogW, promptDialogH);
    });
}

}
