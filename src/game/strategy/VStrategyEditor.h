#pragma once

#include "game/field/VField.h"
#include "game/view/VPage.h"
#include "ui/Action.h"
#include "ui/Input.h"
#include "ui/SelectOf.h"

namespace game {

// The page on which the manager draws a play. CStrategyEditor changes the field when he touches it.
class VStrategyEditor : public VPage {
public:
    struct Data {
        IfGiven<Ref<Strategy>> strategy {}; // a copy, which is lost if the manager leaves without saving
        // Plans that the play may belong to. They are shown when `strategy` is given in the same call or later.
        IfGiven<std::vector<Ref<StrategyGroup>>> strategyGroups {};
        IfGiven<Ref<Field>> field {};
        IfGiven<Action> testFn {};
        IfGiven<Action> saveFn {};
        IfGiven<Action> helpFn {};
    };

    void init() override;
    virtual void setup(const Data& data);
    void update() override { setup({}); }

    const Ref<VField>& vfield() const { return _vfield; }
    const Ref<Button>& helpButton() const { return _help; }
    const Ref<Field>& field() const { return _field; }

protected:
    const Ref<Strategy>& strategy() const { return _strategy; }
    void layOut(Room inner) override;
    // Adds a control below the field, at an index counted from the right end.
    void addControl(std::size_t place, Ref<Container> control);

private:
    void showStrategy();

    Ref<Strategy> _strategy;
    std::vector<Ref<StrategyGroup>> _groups;
    Ref<Field> _field;
    std::vector<Ref<Container>> _controls;

    Ref<VField> _vfield;
    Ref<SelectOf<Ref<StrategyGroup>>> _group;
    Ref<Input> _name;
    Ref<Button> _test;
    Ref<Button> _save;
    Ref<Button> _help;
    Ref<FrameListener> _frames; // moves the field's elements on in each frame
};

}
