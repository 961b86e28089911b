#pragma once

#include "game/strategy/StrategyGroup.h"
#include "ui/Container.h"
#include "ui/ListOf.h"

namespace game {

// The settings of a game plan, with buttons to delete and reset the plan.
class VStrategySettings : public Container {
public:
    Fn<void(const Ref<StrategyGroup>& group)> deleteFn, resetFn;
    Fn<void()> changedFn; // called after each change of a setting

    // Stays where the manager reads if the same plan is shown again.
    void show(Ref<StrategyGroup> group, bool canDelete);
    void scrollToStart() { _caracs->scrollTo(0, 0); }
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    Ref<StrategyGroup> _group;
    Ref<ListOf<StrategyCarac>> _caracs;
    Ref<Button> _delete;
    Ref<Button> _reset;
};

}
