#pragma once

#include "edition/Forward.h"
#include "game/CUI.h"

namespace edition {

// Opens the screens of American football in place of the common ones.
class USCUI : public CUI {
public:
    using CUI::CUI;

    void init() override;

    Promise<> showHelpStrategy() override;
    // Opens the formations, each with its own line-up.
    Promise<Ref<VStrategy>> showStrategies(int tab = 0, Ref<Team> team = nullptr) override;
    Promise<Ref<Strategy>> createStrategy(Ref<StrategyGroup> group, Ref<Team> team) override;
};

}
