#pragma once

#include "game/CController.h"
#include "game/match/MatchPhase.h"
#include "runtime/Timeline.h"

namespace game {

// Shows live matches and replays, and holds the editor that draws plays.
class CField : public CController {
public:
    using CController::CController;

    std::map<int, Ref<CMatchRunner>> liveMatchRunners; // by match id
    Ref<CStrategyEditor> editor;
    Ref<Timeline> timeline; // the replay that was watched last

    // Follows the match and shows its page. Resolves when the page is shown, not at the end of the match.
    virtual Promise<> showLiveMatch(Ref<Match> match);
    // Follows the match from now on, without showing it. Returns the runner that does so already, if there is one. A
    // match of other clubs is followed only until another match is shown.
    Ref<CMatchRunner> runLiveMatch(const Ref<Match>& match);
    // Stops following matches that are over, and those matches of other clubs that aren't `spared`.
    void killLiveMatches(const Ref<Match>& spared = {});
    // Shows a replay, which is loaded unless it is given. The events in `statistics`, if any, are marked on its time
    // line. Resolves when the page is shown, not at the end of the replay.
    Promise<> showReplay(Ref<Match> match, Value replay = {}, Ref<StatisticMatch> statistics = {});

    // Makes `replay` the watched replay, and pauses the one that was watched before.
    void switchReplay(const Ref<Timeline>& replay);

    // Returns an animation of the whole replay, which starts with the next frame. The field's `match` must be set.
    Ref<Timeline> createReplay(const Ref<Field>& field, const Value& replay);

    bool matchRunning() const; // whether a followed match is being played
    // Returns the name of the back operation for the field's page. Each live match has its own, so that the end of a
    // match can remove it without affecting a replay.
    static std::string operationOf(const Field& field);

    // Lets the manager draw on the field of the view, and on no other.
    void enableStrategyEditor(const Ref<VField>& view);
    void killStrategyEditor();

protected:
    void onDispose() override;

    virtual Ref<CMatchRunner> createMatchRunner();
    // Called whenever the replay moves. `playing` is the animation of this phase alone, so its time() counts from the
    // start of the phase.
    virtual void onUpdateReplay(Field& field, const MatchPhase& phase, Animation& playing);

private:
    void onMatchEnd(const CMatchRunner& runner);
    // Disposes the runners of ended matches, which frees their fields.
    void removeEndedMatches();
};

}
