#pragma once

#include "game/match/VMatchScore.h"

namespace game {

// Shows how many attacks each guild has won, or "vs" unless the war is running.
class VWarScore : public VMatchScore {
public:
    void setWar(const Ref<War>& war);
};

}
