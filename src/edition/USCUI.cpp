/*
 * Puts the views of American football in place of the common ones, and opens the pages for
 * formations and plays. init() also gives the match viewer its function for calling a play, which
 * notes the play in the field's `choice` at once, sends it to the server and corrects the note if
 * the call fails. showStrategies() hands over to a FormationsVisit, which loads the team and its
 * formations, sets up the page and passes swaps on to USCTeam.
 */
#include "edition/USCUI.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/Promises.h"
#include "edition/USCServer.h"
#include "edition/USCStrategy.h"
#include "edition/USCTeam.h"
#include "edition/VUSMatchSummary.h"
#include "edition/VUSMatchViewer.h"
#include "edition/VUSStrategy.h"
#include "edition/VUSStrategyEditor.h"
#include "edition/VUSStrategyTypeDialog.h"
#include "game/Visit.h"
#include "game/help/VHelpDialog.h"
#include "game/match/CMatch.h"
#include "game/match/Match.h"
#include "game/strategy/Strategy.h"
#include "game/tutorial/CTutorial.h"

namespace edition {

void USCUI::init()
{
    constexpr int NEXT_PHASE = -1;
    // Between the downs of a live match, the manager chooses the next play.
    overrideView<VMatchViewer, VUSMatchViewer>([this](VUSMatchViewer& page) {
        page.selectStrategyFn = [this](const Ref<Field>& field, const Ref<Strategy>& play) {
            // A computer that hangs learns of a tap late, and the call would count for the next choice.
            if (field->choice.left() <= 0ms)
                return;
            // Set before the server answers, so that the failure handler can tell whether this is
            // still the latest call.
            field->choice.called = play;
            // The manager can't rely on a call that has failed, and may repeat it.
            static_cast<USCServer&>(*cmain().cserver)
                .selectStrategy(field->match->matchId, play->strategyId, NEXT_PHASE)
                .then([=] { field->choice.accepted = play; },
                    [=](const Failure& failure) {
                        // Example: A is accepted, then the manager calls B. If the server refuses
                        // B, `called` goes back to A. If the request itself failed, nobody knows
                        // here which play counts, so `called` becomes null.
                        if (failure.code() == Err::REQUEST_FAILED) // the server may have taken it all the same
                            field->choice.accepted = nullptr;
                        // A later call has replaced this one, and its own answer decides.
                        if (field->choice.called != play)
                            return;
                        field->choice.called = field->choice.accepted;
                        // Lets a listening VUSMatchViewer show the play that is now in `called`.
                        // Success needs no signal, because `called` holds the play already.
                        field->signalStrategy.dispatch();
                    });
        };
    });
    overrideView<VMatchSummary, VUSMatchSummary>();
    overrideView<VStrategyEditor, VUSStrategyEditor>();
    CUI::init();
}

// The cast isn't checked: the plans of the side have to be a USCStrategy.
static Ref<USCStrategy> formationsOf(const Side& side) { return static_cast<USCStrategy*>(side.plans.get()); }

// The page with the line-up of each formation.
class FormationsVisit : public Visit<VUSStrategy> {
public:
    using Visit::Visit;
    Promise<Ref<VStrategy>> open(int tab);

private:
    void swap(const Ref<Player>& player1, const Ref<Player>& player2, const std::string& type);
    Promise<> showPlans() { return ui.showStrategyAdvanced(nullptr, side.team()); }
};

Promise<Ref<VStrategy>> FormationsVisit::open(int tab)
{
    const auto plans = formationsOf(side);
    const auto [team, formations] = co_await enter(all(side.teams->getMyTeam(), plans->getBaseStrategies()));
    page.setup({
        .tab = tab,
        .team = team,
        .strategies = formations,
        .postsPerBaseStrategy = plans->postsPerBaseStrategy,
        .selectPlayerFn = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player); },
        .swapPlayersFn = on(&FormationsVisit::swap),
        .advancedFn = on(&FormationsVisit::showPlans),
        .isPlayingFn = [calendar = cmain.cmatch, team] { return calendar->isPlaying(team); },
    });
    eachMinute([this] { page.update(); });
    // The tutorial gets the page only after it has arrived.
    co_await arrived;
    cmain.ctutorial->strategy(page);
    co_return &page;
}

void FormationsVisit::swap(const Ref<Player>& player1, const Ref<Player>& player2, const std::string& type)
{
    cmain.ctutorial->next();
    // The casts rely on the players being USPlayers, as USCTeam::createPlayer() makes them.
    // USCTeam asks the manager about similar formations itself, so the swap may still be waiting
    // when this method returns.
    static_cast<USCTeam&>(*cmain.cteam)
        .swapPlayersUS(static_cast<USPlayer*>(player1.get()), static_cast<USPlayer*>(player2.get()), type);
}

Promise<Ref<VStrategy>> USCUI::showStrategies(int tab, Ref<Team> team)
{
    log<CUI>().info("showStrategies");
    addBackFn("showStrategies", [=, this] { showStrategies(tab, team); });
    return make<FormationsVisit>(cmain(), Side::of(cmain(), team))->open(tab);
}

// Asks for the type of play, and creates a play of that type.
Promise<Ref<Strategy>> USCUI::createStrategy(Ref<StrategyGroup> group, Ref<Team> team)
{
    const auto plans = formationsOf(Side::of(cmain(), team));
    const auto dialog = getDialog<VUSStrategyTypeDialog>();
    // The outer function refers to local variables of this method, so ask() has to run it before
    // the method returns. `selectFn` runs later, at the manager's choice, and therefore holds
    // copies.
    return ask<Ref<Strategy>>(dialog, [&](auto choose) {
        dialog->setup({ .selectFn = [=](const std::string& type) { choose(plans->createUSStrategy(group, type)); } });
    });
}

Promise<> USCUI::showHelpStrategy()
{
    log<CUI>().info("showHelpStrategy");
    cmain().ctutorial->learn("helpStrategy");
    // These are keys and not texts to show, so a spelling such as "rythme" can't be changed here
    // alone.
    return showHelp({
        .type = "strategy.title",
        .groups
        = std::vector<HelpTopic::Group> {
            { "strategy.title",
                { "strategy.formation.title", "strategy.action.title", "strategy.type.offensive",
                    "strategy.type.defensive" } },
            { "strategy.type.settings",
                { "strategy.carac.quarter", "strategy.carac.phase", "strategy.carac.winning",
                    "strategy.carac.objectiveDistance", "strategy.carac.touchdownDistance", "strategy.carac.rythme",
                    "strategy.carac.passSpeed", "strategy.carac.passRisk", "strategy.carac.passDelay",
                    "strategy.carac.attackSpeedRisk", "strategy.carac.defenseSpeedRisk",
                    "strategy.carac.fieldGoalDistance", "strategy.carac.kickOnFourth" } },
        },
        .loadImages = false,
    });
}

}
