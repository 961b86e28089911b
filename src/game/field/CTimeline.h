#pragma once

#include "game/match/MatchPhase.h"
#include "runtime/Geometry.h"
#include "runtime/Timeline.h"

namespace game {

// Turns phases of a match into animations of a field.
class CTimeline {
public:
    // Returns an animation of the players and the ball, with comments, banners and sounds. It starts by itself with the
    // next frame, but new players are in their places at once. `matchId` is only for the log.
    static Ref<Timeline> createPhaseTimeline(const Ref<Field>& field, MatchPhase phase, int matchId = 0);
    // Returns where a player is on the shown field, `time` milliseconds after all players have taken their places.
    // `dom` is true for the home side.
    static Point getPlayerCoord(const MatchPhase& phase, bool dom, int slot, double time);
};

}
