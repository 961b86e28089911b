#pragma once

#include "game/match/MatchPhase.h"
#include "runtime/Geometry.h"
#include "runtime/Timeline.h"

namespace game {

// Shows phases of a match on a field.
class CTimeline {
public:
    // Moves everybody as the phase says, with its comments, banners and sounds. It plays from the next frame on; the
    // players stand in their places at once.
    static Ref<Timeline> createPhaseTimeline(const Ref<Field>& field, MatchPhase phase, int matchId = 0);
    // Where somebody is so long after all have taken their places, as the field shows it.
    static Point getPlayerCoord(const MatchPhase& phase, bool dom, int slot, double time);
};

}
