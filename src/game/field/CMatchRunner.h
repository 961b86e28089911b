#pragma once

#include "game/CController.h"
#include "game/match/MatchPhase.h"
#include "runtime/Timeline.h"

namespace game {

// Follows a live match: it waits for the start, then fetches what the server has played and shows it on a field.
class CMatchRunner : public CController {
public:
    using CController::CController;

    // How far behind the server it plays, and whether it always asks for what is being played now. The edition sets
    // them.
    static inline Millis PLAYING_DELAY = 5s;
    static inline bool SKIP_PHASES = false;

    Ref<Match> match;
    Ref<Field> field;
    int phaseId = 0; // to ask for next, 0 for the current one
    Ref<Timeline> timeline; // the last that has started
    unsigned errors = 0; // requests that failed one after another
    bool loading = false;
    bool disposable = false; // the match is over

    void startMatch(Ref<Match> followed);

protected:
    void construct() override;
    void onDispose() override;

    // The next phase, not before so much time and the start of the match.
    Promise<MatchPhase> nextPhaseDelayed(Millis delay);
    Promise<MatchPhase> nextPhase();
    void handlePhase(MatchPhase phase);

    virtual void onTimelineStart(Timeline& started, const MatchPhase& phase);
    virtual void onTimelineUpdate(Animation& playing, const MatchPhase& phase);
    virtual void onTimelineComplete(const MatchPhase& phase);
    void delayedCall(Millis delay, Fn<void()> callback);
    void onMatchStart();
    void onMatchEnd();
    void showLoading();
    void hideLoading();

private:
    Promise<> follow(Millis delay);
    Promise<> wait(Millis delay);
    void stop();

    Scope _running; // waits and requests
};

}
