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
    void changeSides(Millis wait);
    void chooseStrategy(const MatchPhase& phase, Millis wait);
};

}
