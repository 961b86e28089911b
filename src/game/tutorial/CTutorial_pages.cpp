/*
 * Teaches the manager on single pages, by steps that wait for an action and by hints that don't
 * hold play up. A lesson awaits trigger() with a target on the page, while pointAt() shows a
 * tooltip and returns at once. Lessons that could start beneath a dialog ask waitsForDialogs()
 * first, which runs the same method again later. Listeners and timers bound to step() belong to
 * the lesson that shows, and those bound to life() serve the shaking help buttons, which don't
 * depend on a step.
 */
#include "core/TimeUtils.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/finance/VFinance.h"
#include "game/match/CMatch.h"
#include "game/match/VMatchMenu.h"
#include "game/player/VPlayerDialog.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/strategy/VStrategy.h"
#include "game/strategy/VStrategyAdvanced.h"
#include "game/strategy/VStrategyEditor.h"
#include "game/team/Team.h"
#include "game/training/VTraining.h"
#include "game/tutorial/CTutorial.h"
#include "game/tutorial/VTutorial.h"
#include "game/view/VHeaderCurrency.h"
#include "ui/Button.h"
#include "ui/animations/OnceAnimationShake.h"

#include <numbers>

namespace game {

constexpr Millis FIRST_SHAKE = 1s, NEXT_SHAKE = 3s, SHAKE_TIME = 400ms;
constexpr Millis TIME_TO_READ = 8s;
constexpr double SHAKE_ANGLE = std::numbers::pi / 12;

void CTutorial::closeView(VView& page)
{
    // The retry captures the page by reference, which relies on waitsForDialogs() ending the step
    // when the page hides.
    hide();
    // Dialogs about what the manager did on the page come first.
    if (waitsForDialogs(page, [this, &page] { closeView(page); }))
        return;
    // Below the button, the hint would cover players or trainings that the manager may want to tap.
    pointAt("closeView", _cmain.cui->main->header.closeButton(), page, true);
}

// The hint disappears by itself, since it covers the place where the manager will choose his play.
void CTutorial::closeMatchView(VView& page)
{
    // Without this return the timer below would be started even for a manager who has learned this
    // already.
    if (isComplete("closeView2"))
        return;
    pointAt("closeView2", _cmain.cui->main->header.closeButton(), page);
    delayedCall(step(), TIME_TO_READ, [this] { hide(); });
}

void CTutorial::pointAt(const std::string& id, const Ref<Button>& button, VView& page, bool isBeside)
{
    // The promise isn't awaited, so callers go on while the hint still shows.
    trigger(id, { .target = button, .tooltip = true, .isBeside = isBeside }).silent();
    page.signalHide.listenOnce(step(), [this] { hide(); });
    // Hides the hint when a dialog opens, which it would cover.
    game.display->root()->layerDialogs.signalFirstViewAdded.listenOnce(step(), [this] { hide(); });
}

// Takes the id by value, because a coroutine may go on after its caller's string is gone.
Promise<> CTutorial::openMatches(std::string id)
{
    // Both triggers share the id, and only the second may complete it. A manager who stops at the
    // menu therefore gets the lesson again.
    co_await trigger(id, { .target = map().ui().matchButton(), .complete = false });
    const auto menu = co_await _cmain.cui->showMatchMenu();
    if (auto* const challenges = menu->list()->getItemRenderer(0))
        co_await trigger(id, { .target = *challenges });
}

Promise<> CTutorial::playFirstMatch()
{
    if (!isComplete("accelerateStadium"))
        co_return;
    // With the next match in 10 minutes, or one that is running, the lesson counts as learned and
    // the strategy is next. With a match in 20 minutes, or none, the manager is led to the match
    // menu.
    constexpr double SOON = 15 * C::MINUTE;
    const auto next = co_await _cmain.cmatch->getNextMatch();
    if (!next || (!next->running && next->relativeTime() > SOON))
        co_return co_await openMatches("playFirstMatch");
    learn("playFirstMatch");
    buildStrategy();
}

// Returns true if a dialog is open and the lesson was put off, in which case the caller must
// return at once. The lesson later runs from its start, so it repeats its checks and may be put
// off again.
bool CTutorial::waitsForDialogs(VView& page, Fn<void()> lesson)
{
    auto& dialogs = game.display->root()->layerDialogs;
    if (dialogs.views.empty())
        return false;
    hide(); // a lesson that still shows would stay for good, since its step ends with the page
    // Not at once: a dialog may close because its button leads to another page.
    dialogs.signalLastViewRemoved.listenOnce(step(), [this, lesson] { delayedCall(step(), 0ms, lesson); });
    // Drops the waiting lesson if the manager leaves the page before the last dialog closes.
    page.signalHide.listenOnce(step(), [this] { step().end(); });
    return true;
}

Promise<> CTutorial::training(Ref<VTraining> page)
{
    if (waitsForDialogs(*page, [=, this] { training(page); }))
        co_return;
    const auto& types = page->trainingButtons();
    // A hidden list or one without a first row gives null, and then the whole list is marked.
    auto* const first = types->visible() ? types->getItemRenderer(0) : nullptr;
    // The test for tired players is inside this block, so it no longer holds back the later steps
    // once the first training is learned.
    if (!isComplete("training")) {
        if (!_cmain.team->isRested())
            co_return; // tired players aren't marked, so that only some reserves would train
        co_await trigger("training", { .target = first ? TutorialTarget(*first) : TutorialTarget(types) });
    }
    // The first training points only come when a training has ended.
    if (page->allocateButton()->enabled())
        co_await trigger("allocateTraining", { .target = page->allocateButton() });
    closeView(*page);
}

void CTutorial::auctions()
{
    if (!isComplete("openAuctions"))
        complete("openAuctions");
}

Promise<> CTutorial::finance(Ref<VFinance> page)
{
    if (waitsForDialogs(*page, [=, this] { finance(page); }))
        co_return;
    if (_cmain.team->changeSalaryTime > TimeUtils::now())
        pointAt("financeWait", page->submit(), *page);
    // A function rather than a rectangle, so that the place can be worked out when it is needed.
    // The text bounds are relative to the label: a label at x 40 with text at 5 gives a line that
    // starts at 45.
    const auto balance = [page] {
        const auto& detail = *page->detail();
        const auto text = detail.textBounds();
        const Rectangle line { detail.x() + text.x, detail.y() + text.y, text.width, text.height };
        return page->localToGlobalBounds(line.joinedWith(page->total()->getBounds(*page)));
    };
    co_await trigger("finance", { .target = balance, .trigger = TutorialTrigger::TAP });
    co_await trigger("finance2", { .target = page->slider() });
    hide();
}

Promise<> CTutorial::strategy(Ref<VStrategy> page)
{
    // A swap that a live match ignores would teach nothing.
    if (_cmain.cmatch->isPlaying(page->team()))
        co_return;
    // Comes before the wait, since the manager has found the page even if a dialog delays the
    // lesson.
    learn("openStrategy");
    if (waitsForDialogs(*page, [=, this] { strategy(page); }))
        co_return;
    const auto& bench = page->substitutes();
    const auto& field = page->vfield();
    // Runs from onShow because VTutorial::setup() hides the finger. The swap is in stage
    // coordinates, showFinger() wants those of the overlay. Without a possible swap, bench and
    // field are marked but no finger shows.
    const auto showDrag = [=, this] {
        auto& overlay = static_cast<VTutorial&>(*_cmain.cui->tutorial());
        if (const auto swap = page->findSwap())
            overlay.showFinger(overlay.fromStage(swap->from), overlay.fromStage(swap->to));
    };
    co_await trigger("strategy",
        { .target = std::vector<TutorialTarget> { bench, field },
            .trigger = *page,
            .onShow = showDrag,
            .noTouchCatcher = true });
    closeView(*page);
}

Promise<> CTutorial::premiumPack(Ref<VStrategy> page)
{
    constexpr int NEW_PLAYERS = 3;
    auto& bench = *page->substitutes();
    const int count = bench.count();
    // Scrolls first, so that the last cards are likely to have renderers. Cards without one are
    // left out below.
    bench.centerAt(count - 1);
    // Takes the last three on the bench for the new players: of 20 cards, those at 17, 18 and 19.
    if (count >= NEW_PLAYERS) {
        std::vector<TutorialTarget> cards;
        for (int i = count - NEW_PLAYERS; i < count; ++i)
            if (auto* const card = bench.getItemRenderer(i))
                cards.emplace_back(*card);
        co_await trigger("premiumPack", { .target = cards, .trigger = *page });
    }
    // Otherwise strategy() would put its lesson off until the dialogs are closed.
    _cmain.cui->hideAllDialogs();
    hide();
    co_await strategy(page);
}

void CTutorial::player(VPlayerDialog& dialog) { helpOn("helpPlayer", dialog.helpButton(), dialog); }

void CTutorial::matchMenu(VMatchMenu& page) { helpOn("helpMatch", page.helpButton(), page); }

void CTutorial::strategyEditor(VStrategyEditor& page) { helpOn("helpStrategy", page.helpButton(), page); }

// Shares its id with strategyEditor(), so using the help on one page also stops the shaking on the
// other.
void CTutorial::advancedStrategy(VStrategyAdvanced& page) { helpOn("helpStrategy", page.helpButton(), page); }

void CTutorial::helpOn(const std::string& id, const Ref<Button>& button, VView& view)
{
    shakeHelp(id, button, FIRST_SHAKE);
    // Ending the pending call ends the whole chain, as each shake plans the next one.
    view.signalHide.listenOnce(life(), [this] { _nextShake.end(); });
}

void CTutorial::learn(const std::string& id)
{
    if (!isComplete(id))
        complete(id);
}

// Shakes after 1, 4, 7 seconds and so on. Whether the help is known is checked when the time has
// come, so completing the id in between is enough to stop it. The lambda copies the id and the
// button, as the references don't last that long.
void CTutorial::shakeHelp(const std::string& id, const Ref<Button>& button, Millis wait)
{
    _nextShake = delayedCall(life(), wait, [=, this] {
        if (isComplete(id))
            return;
        make<OnceAnimationPivotShake>(button, SHAKE_TIME, SHAKE_ANGLE)->play();
        shakeHelp(id, button, NEXT_SHAKE);
    });
}

}
