/*
 * Asks for the name of a game plan, starting from the current name or from an empty text without a
 * plan, and leaves applying the new name to submitFn.
 */
#pragma once

#include "game/strategy/StrategyGroup.h"
#include "game/view/VNameDialog.h"

namespace game {

class VStrategyGroupNameDialog : public VNameDialog {
public:
    struct Data {
        IfGiven<Ref<StrategyGroup>> group {}; // its name is shown first; only submitFn can change it
        IfGiven<Fn<void(const std::string& name)>> submitFn {};
    };

    VStrategyGroupNameDialog()
        : VNameDialog("strategy.formation.name", "strategyGroupName")
    {
    }
    void setup(const Data& data)
    {
        data.submitFn.applyTo(_submitFn);
        const auto group = data.group.value();
        showName(group ? group->name : "");
    }
};

}
