#pragma once

#include "edition/Forward.h"
#include "game/field/Field.h"
#include "game/field/VMatchViewer.h"

namespace edition {

// A match viewer that also shows the line of scrimmage and the first-down line, and lets the manager choose plays.
class VUSMatchViewer : public VMatchViewer {
public:
    // Calls the play that the manager has chosen for the match on the field.
    Fn<void(Ref<Field>, Ref<Strategy>)> selectStrategyFn;

    void init() override;
    void setup(const Data& data) override;

protected:
    Ref<VMatchInfo> createInfo() override;
    void layOut(Room inner) override;

private:
    // Start and objective are the x of the two lines, in field units. Without an objective (NaN), both are hidden.
    void showPhase(int down, double start, double objective);
    void showChoice();
    void layOutChoice();

    Ref<VUSMatchInfo> _info;
    Ref<Quad> _scrimmage;
    Ref<Quad> _firstDown;
    Ref<VUSStrategySelector> _selector;
    Millis _choiceEnd { 0 }; // of the choice that the selector showed last
    Handle _onPhase;
    Handle _onChoice;
};

}
