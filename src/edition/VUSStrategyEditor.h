#pragma once

#include "edition/Forward.h"
#include "game/strategy/VStrategyEditor.h"

namespace edition {

// Also lets the manager choose who gets the pass of an offensive play.
class VUSStrategyEditor : public VStrategyEditor {
public:
    static constexpr int PASSER = 5; // his place in every formation
    static constexpr int AUTO = -1;

    void init() override;
    void setup(const Data& data) override;
    void cleanup() override;

private:
    // For AUTO to nobody: the side finds somebody itself.
    void passTo(int place);
    void fillTargets();
    int indexOfTarget() const;

    Ref<SelectOf<std::string>> _target;
};

}
