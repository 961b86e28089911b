#pragma once

#include "game/match/VMatchScore.h"

namespace game {

// How many attacks both guilds have won.
class VWarScore : public VMatchScore {
public:
    void setWar(const Ref<War>& war);
};

}
