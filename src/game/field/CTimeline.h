#pragma once

#include "game/match/MatchPhase.h"
#include "runtime/Geometry.h"
#include "runtime/Timeline.h"

namespace game {

// Turns phases of a match into animations of a field.
class CTimeline {
public:
    // Returns an animation of the players and the ball, with comments, banners and sounds. It starts with the next
    // frame, but new players are in their places at once.
    static Ref<Timeline> createPhaseTimeline(const Ref<Field>& field, MatchPhase phase, int matchId = 0);
    // Returns a player's place on the shown field, so long after the phase began.
    static Point getPlayerCoord(const MatchPhase& phase, bool dom, int slot, double time);
};

}
