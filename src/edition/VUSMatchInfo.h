#pragma once

#include "edition/Forward.h"
#include "game/field/VMatchInfo.h"

namespace edition {

// The match info with the down and the yards to go.
class VUSMatchInfo : public VMatchInfo {
public:
    // `distance` is how many yards are missing for a first down; NaN shows the down alone. Without a down (0) nothing
    // is shown.
    void updatePhase(int down, double distance);

protected:
    void construct() override;

private:
    Text* _down = nullptr;
};

}
