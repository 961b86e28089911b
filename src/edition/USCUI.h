#pragma once

#include "edition/Forward.h"
#include "game/CUI.h"

namespace edition {

// Opens the edition's own screens in the place of the common ones.
class USCUI : public CUI {
public:
    using CUI::CUI;

    void init() override;

    // Between the downs of a live match the player calls his plays.
    Promise<> showField(
        Ref<Field> field, Ref<Timeline> timeline = nullptr, Ref<StatisticMatch> statistics = nullptr) override;
    Promise<> showHelpStrategy() override;
    // By formations, each with its own line-up.
    Promise<> showStrategies(int tab = 0, Ref<Team> team = nullptr) override;
    Promise<Ref<Strategy>> createStrategy(Ref<StrategyGroup> group, Ref<Team> team) override;
};

}
