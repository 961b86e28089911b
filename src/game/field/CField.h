#pragma once

#include "game/CController.h"
#include "game/match/MatchPhase.h"
#include "runtime/Timeline.h"

namespace game {

// Matches to watch, live or again, and the field on which plays are drawn.
class CField : public CController {
public:
    using CController::CController;

    std::map<int, Ref<CMatchRunner>> liveMatchRunners; // by match
    Ref<CStrategyEditor> editor;
    Ref<Timeline> timeline; // of the replay that was watched last

    virtual Promise<> showLiveMatch(Ref<Match> match);
    // Follows it from now on, without showing it.
    Ref<CMatchRunner> runLiveMatch(const Ref<Match>& match);
    // Loads the replay unless it is given.
    Promise<> showReplay(Ref<Match> match, Value replay = {}, Ref<StatisticMatch> statistics = {});

    // The others wait where they are for the way back to them.
    void playOnly(const Ref<Timeline>& replay);

    // All its phases on the field, one after the other.
    Ref<Timeline> createReplay(const Ref<Field>& field, const Value& replay);

    bool matchRunning() const;
    // Of the way back to that field's page. A replay keeps its own when a live match ends.
    static std::string operationOf(const Field& field);

    // From now on the manager draws on that field, and on no other.
    void enableStrategyEditor(const Ref<VField>& view);
    void killStrategyEditor();

protected:
    void onDispose() override;

    virtual Ref<CMatchRunner> createMatchRunner();
    // Those that are over, and those of other clubs, but for the spared one.
    void killLiveMatches(const Ref<Match>& spared = {});
    virtual void onUpdateReplay(Field& field, const MatchPhase& phase, Animation& playing);

private:
    void onMatchEnd(const CMatchRunner& runner);
    // Their fields and players take room.
    void dropEndedMatches();
};

}
