#pragma once

#include "framework/MiniGamePush.h"
#include "game/Forward.h"

namespace game {

// Tells the player of what happens in his club while he is away.
class CPush : public MiniGamePush {
public:
    explicit CPush(MiniGame& root);

    // A training ends then.
    void training(Millis left);

protected:
    std::string textsOf(const std::string& type) const override;
};

}
