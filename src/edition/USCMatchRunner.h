#pragma once

#include "edition/Forward.h"
#include "game/field/CMatchRunner.h"

namespace edition {

// Plays each down as soon as it is known, and lets the manager choose the next play before it starts.
class USCMatchRunner : public CMatchRunner {
public:
    using CMatchRunner::CMatchRunner;

protected:
    void construct() override;
    void onTimelineStart(Timeline& started, const MatchPhase& phase) override;
    void onTimelineComplete(const MatchPhase& phase) override;

private:
    // Moves players and ball to the other side for the new period.
    void changeSides(Millis duration);
    // Lets the manager choose the next play, or shows that he waits. `wait` is the time until the next phase.
    void chooseStrategy(const MatchPhase& phase, Millis wait);
};

}
