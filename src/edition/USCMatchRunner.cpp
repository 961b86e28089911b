#include "edition/USCMatchRunner.h"

#include "edition/USCField.h"
#include "edition/USCStrategy.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CPolling.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/match/Match.h"
#include "game/team/Side.h"
#include "game/team/Team.h"
#include "runtime/Loop.h"
#include "runtime/Tween.h"

namespace edition {

// Shorter breaks between two downs are ignored.
constexpr Millis LEAST_BREAK = 1s;
constexpr Millis LONGEST_TURN = 5s;
// How long the last play stays visible before the next one can be chosen, or before the strip for waiting appears.
constexpr Millis BEFORE_CHOICE = 500ms, BEFORE_WAITING = 1s;

void USCMatchRunner::construct()
{
    PLAYING_DELAY = 0ms;
    SKIP_PHASES = true;
    CMatchRunner::construct();
}

// Loads the game plans early, because the manager may open the match when he has to choose already. Also polls now, and
// not while he chooses, since a play that he calls then would wait for the reply to the poll.
void USCMatchRunner::onTimelineStart(Timeline& started, const MatchPhase& phase)
{
    CMatchRunner::onTimelineStart(started, phase);
    if (match->own()) {
        Side::ofMatch(cmain, *match).plans->getStrategies().silent();
        cmain.cpolling->startPolling(false);
    }
}

void USCMatchRunner::onTimelineComplete(const MatchPhase& phase)
{
    CMatchRunner::onTimelineComplete(phase);
    const auto wait = phase.nextPhaseTime - Loop::current().clock().elapsed();
    if (!(wait > LEAST_BREAK))
        return;
    hideLoading();
    delayedCall(wait, [this] { showLoading(); });
    field->period = phase.nextPeriod;
    field->setPhase(phase.nextPhase, phase.nextX0, phase.nextXObjective);
    if (phase.period && phase.nextPeriod && phase.period != phase.nextPeriod)
        changeSides(std::min(wait, LONGEST_TURN));
    const auto left = nextStart - Loop::current().clock().elapsed();
    // Nobody chooses a kick, or a try for two points.
    if (match->own() && phase.nextPhase && left > LEAST_BREAK)
        chooseStrategy(phase, left);
}

void USCMatchRunner::changeSides(Millis duration)
{
    const auto turn
        = [=](auto& element) { tween(element, duration).to(&FieldElement::x, C::FIELD_WIDTH() - element.x); };
    for (const auto& side : field->teams)
        for (const auto& player : side->players)
            turn(*player);
    turn(*field->balls.front());
}

void USCMatchRunner::chooseStrategy(const MatchPhase& phase, Millis wait)
{
    const bool home = match->dom->team && match->dom->team->me;
    Field::Choice choice { .end = nextStart, .kicks = phase.nextKick };
    auto delay = BEFORE_WAITING;
    if (phase.side(home).showStrategies) {
        const double lead = (home ? 1 : -1) * (phase.scoreDom - phase.scoreExt);
        const int winning = lead > 0 ? 1 : lead < 0 ? 0 : -1;
        const USCStrategy::Situation situation {
            .winning = winning,
            .quarter = phase.nextPeriod,
            .phase = phase.nextPhase,
            .objectiveDistance = std::abs(phase.nextXObjective - phase.nextX0),
            .touchdownDistance = home ? C::FIELD_WIDTH() - phase.nextX0 : phase.nextX0,
        };
        // The manager may change his plans before he calls a play.
        choice.groups = [plans = Side::ofMatch(cmain, *match).plans, situation] {
            return static_cast<const USCStrategy&>(*plans).getNextStrategies(situation);
        };
        delay = BEFORE_CHOICE;
    }
    delayedCall(delay, [this, choice] { field->setChoice(choice); });
    delayedCall(wait, [this] { field->setChoice({}); });
}

}
