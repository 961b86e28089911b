#pragma once

#include "game/CController.h"
#include "game/match/MatchPhase.h"
#include "runtime/Timeline.h"

namespace game {

// Follows a live match: waits for the start, then loads the phases that the server has played and shows them on a
// field.
class CMatchRunner : public CController {
public:
    using CController::CController;

    // Set by the edition: how far the shown match is behind the server, and whether to request the phase that is played
    // now each time, instead of the phase after the last one.
    static inline Millis PLAYING_DELAY = 5s;
    static inline bool SKIP_PHASES = false;

    Ref<Match> match;
    Ref<Field> field;
    int phaseId = 0; // phase to request next; 0 for the one that is played now
    Ref<Timeline> timeline; // animation of the last phase that has started
    unsigned errors = 0; // failed requests since the last success
    bool loading = false; // whether a page with the field has to show that it waits
    bool disposable = false; // the match is over

    // Follows this match in place of the former one, from `phaseId` on, which still belongs to the former match unless
    // you reset it.
    void startMatch(Ref<Match> followed);

protected:
    void construct() override;
    void onDispose() override;

    // Loads the next phase after the delay, but not before the match starts.
    Promise<MatchPhase> nextPhaseDelayed(Millis delay);
    // Repeats the request until the phase arrives. Fails when the match is over.
    Promise<MatchPhase> nextPhase();
    // Plays the phase with PLAYING_DELAY, and requests the one after it unless it is the last.
    void handlePhase(MatchPhase phase);

    virtual void onTimelineStart(Timeline& started, const MatchPhase& phase);
    virtual void onTimelineUpdate(Animation& playing, const MatchPhase& phase);
    virtual void onTimelineComplete(const MatchPhase& phase);
    // Calls back after the delay, unless the runner has stopped by then.
    void delayedCall(Millis delay, Fn<void()> callback);

    // Mark the match as running or as over, and dispatch its signals.
    void onMatchStart();
    void onMatchEnd();

    void showLoading();
    void hideLoading();

    // When the next phase starts, by Clock::elapsed(). MatchPhase::nextPhaseTime is later by the time that the reply
    // took.
    Millis nextStart { 0 };

private:
    Promise<> playNextPhase(Millis delay);
    Promise<> wait(Millis delay); // never completes if the runner stops before
    void stop();

    Scope _running; // ends all waits and requests when the runner stops
};

}
