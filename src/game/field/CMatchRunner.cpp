#include "game/field/CMatchRunner.h"

#include "core/Log.h"
#include "core/MathUtils.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/field/CTimeline.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/match/CMatch.h"
#include "game/team/CTeam.h"
#include "runtime/Loop.h"
#include "runtime/Tween.h"

namespace game {

// A phase can be requested this long after its start.
constexpr Millis REQUEST_DELAY = 2s;
constexpr Millis FIRST_RETRY = 1s, RETRY_DELAY = 5s;
// After this many failures, the server is asked less often.
constexpr unsigned QUICK_RETRIES = 60;
constexpr Millis LATE_RETRY = 30s;
// Normal waiting time for a phase. The page shows that it is loading only after that.
constexpr Millis LOADING_DELAY = REQUEST_DELAY + 1s;
// Before the start, the date is checked this often: timers stand still while the device sleeps, its clock may be set,
// and the match may be postponed.
constexpr Millis LONGEST_WAIT = 10s;
// Overlaps of two phases that are shorter aren't visible.
constexpr Millis LEAST_CUT = 10ms;

void CMatchRunner::construct()
{
    field = make<Field>(Field::MODE_MATCH);
    field->init();
}

void CMatchRunner::onDispose() { stop(); }

void CMatchRunner::stop()
{
    log<CMatchRunner>().info("stop", match ? match->toString() : "");
    _running.end();
    timeline = nullptr;
    errors = 0;
    hideLoading();
}

void CMatchRunner::startMatch(Ref<Match> followed)
{
    if (match)
        stop();
    showLoading();
    match = field->match = std::move(followed);
    // The dates of a list that was loaded before the clock of the device was set are wrong.
    playNextPhase(match->running ? 0ms : Millis(match->relativeTime())).silent();
}

void CMatchRunner::delayedCall(Millis delay, Fn<void()> callback)
{
    runtime::delayedCall(_running, delay, std::move(callback));
}

Promise<> CMatchRunner::wait(Millis delay)
{
    const Deferred<> waited;
    delayedCall(delay, [waited] { waited.resolve(); });
    return waited.promise();
}

Promise<> CMatchRunner::playNextPhase(Millis delay)
{
    co_await _running;
    handlePhase(co_await nextPhaseDelayed(delay));
}

Promise<MatchPhase> CMatchRunner::nextPhaseDelayed(Millis delay)
{
    co_await _running;
    do {
        co_await wait(match->running ? delay : std::min(delay, LONGEST_WAIT));
        delay = Millis(match->relativeTime());
    } while (!match->running && delay > 0ms);
    co_return co_await nextPhase();
}

static Millis retryDelay(unsigned errors)
{
    return errors == 1 ? FIRST_RETRY : errors <= QUICK_RETRIES ? RETRY_DELAY : LATE_RETRY;
}

Promise<MatchPhase> CMatchRunner::nextPhase()
{
    co_await _running;
    if (!match->running)
        onMatchStart();
    Millis delay = REQUEST_DELAY;
    for (;;) {
        co_await wait(delay);
        try {
            const Value json
                = co_await server().loadMatchPhase(match->matchId, phaseId ? CServer::Id(phaseId) : CServer::Id());
            if (!json["dom"]["players"].isList() || !json["ext"]["players"].isList())
                throw Failure("request.invalidData");
            errors = 0;
            MatchPhase phase(json);
            nextStart = phase.nextPhaseTime - server().replyTime;
            co_return phase;
        } catch (const Failure& failure) {
            log<CMatchRunner>().warn("nextPhase", failure);
            // After any other failure the request is repeated, since the match goes on.
            if (failure.code() == Match::ERROR_FINISHED || failure.code() == Match::ERROR_EXPIRED) {
                onMatchEnd();
                throw;
            }
            delay = retryDelay(++errors);
        }
    }
}

void CMatchRunner::handlePhase(MatchPhase phase)
{
    const Millis latency(phase.latency), length(phase.length());
    if (!phase.isLast()) {
        const auto left = phase.nextPhaseTime - Loop::current().clock().elapsed();
        const bool isTold = SKIP_PHASES && !MathUtils::isNaN(left.count());
        if (!SKIP_PHASES)
            phaseId = phase.phaseId + 1;
        playNextPhase(isTold ? left : length - latency).silent();
    }

    Millis delay = PLAYING_DELAY;
    if (timeline && timeline->active()) {
        // The former phase may still be playing while the players take their places for the new phase.
        const auto left = timeline->duration() - timeline->time();
        const auto cut = std::min(Millis(phase.transitionDuration), left - (delay - latency));
        if (cut > LEAST_CUT) {
            log<CMatchRunner>().info("cut", cut.count());
            phase.transitionDuration -= cut.count();
            delay += cut;
        }
    }

    const auto next = CTimeline::createPhaseTimeline(field, phase, match->matchId);
    _running.add(*next);
    const auto told = std::make_shared<const MatchPhase>(std::move(phase));
    next->onStart([this, told](Animation& started) { onTimelineStart(static_cast<Timeline&>(started), *told); });
    next->onUpdate([this, told](Animation& playing) { onTimelineUpdate(playing, *told); });
    next->onComplete([this, told] { onTimelineComplete(*told); });
    if (latency <= delay) {
        next->delay(delay - latency);
    } else if (delay > 0ms) {
        field->showPhase(*told);
        next->setProgress((latency - delay) / length);
    }
    if (match->own())
        cmain.cteam->resetUpdateTimeTeam(cmain.team);
}

void CMatchRunner::onTimelineStart(Timeline& started, const MatchPhase& phase)
{
    if (timeline && timeline->active())
        log<CMatchRunner>().info(
            "end of phase skipped", (timeline->duration() - timeline->time()).count(), field->balls.front()->z);
    if (timeline)
        timeline->end();
    timeline = &started;
    if (phase.match)
        cmain.cmatch->handleMatch(phase.match, match);
    if (!match->running) {
        match->running = true;
        match->signalUpdated.dispatch();
    }
    // Two matches of the club may be live at once.
    if (match == CMatch::findNextMatch(cmain.cmatch->matches))
        cmain.cui->showNextMatch(match);
    if (match->own())
        cmain.cbuilding->activateBuildings("stadium", (started.duration() - started.time()).count());
    hideLoading();
}

void CMatchRunner::onTimelineUpdate(Animation& playing, const MatchPhase& phase)
{
    field->time = phase.clockAfter(playing.time().count());
    cmain.cui->updateNextMatchTimer(*match, field->time);
}

void CMatchRunner::onTimelineComplete(const MatchPhase& phase)
{
    if (phase.isLast()) {
        log<CMatchRunner>().info("matchComplete");
        onMatchEnd();
    }
    showLoading();
}

void CMatchRunner::onMatchStart()
{
    match->running = true;
    match->signalStart.dispatch();
    match->signalStart.removeAll();
    match->signalUpdated.dispatch();
}

void CMatchRunner::onMatchEnd()
{
    disposable = true;
    match->running = false;
    match->signalEnd.dispatch();
    match->signalEnd.removeAll();
    match->signalUpdated.dispatch();
    if (!match->own())
        return;
    // The header announces what comes next at once, and not the ended match until the schedule is loaded.
    if (const auto next = CMatch::findNextMatch(cmain.cmatch->matches))
        cmain.cui->showNextMatch(next);
    else
        cmain.cui->showNextLeague().silent();
}

void CMatchRunner::showLoading()
{
    loading = true;
    if (const auto page = cmain.cui->matchPage(*field))
        page->showLoadingDelayed(LOADING_DELAY);
}

void CMatchRunner::hideLoading()
{
    loading = false;
    if (const auto page = cmain.cui->matchPage(*field))
        page->hideLoading();
}

}
