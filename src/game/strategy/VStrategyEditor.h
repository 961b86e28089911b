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
        IfGiven<Fn<void()>> typeFn {}; // called when the manager has changed the side or the type of the play
        IfGiven<Action> testFn {};
        IfGiven<Action> saveFn {};
        IfGiven<Action> nextFn {}; // saves the play, and opens the next one
        IfGiven<Action> helpFn {};
    };

    void init() override;
    virtual void setup(const Data& data);
    void update() override { setup({}); }

    const Ref<VField>& vfield() const { return _vfield; }
    const Ref<Button>& helpButton() const { return _helpButton; }
    const Ref<Field>& field() const { return _field; }

protected:
    const Ref<Strategy>& strategy() const { return _strategy; }

    // What differs between sports: the controls, how they show a new play, and the layout. Those here serve other
    // sports; American football has its own in VUSStrategyEditor.
    virtual void addControls();
    virtual void showControls();
    void layOut(Room inner) override;

    Ref<VField> _vfield;
    Ref<SelectOf<Ref<StrategyGroup>>> _group;
    Ref<Input> _nameInput;
    Ref<SelectOf<std::string>> _type; // offers only the play's own type, unless a subclass adds others
    Ref<Button> _testButton;
    Ref<Button> _saveButton;
    Ref<Button> _helpButton;

private:
    void showStrategy();

    Ref<Strategy> _strategy;
    std::vector<Ref<StrategyGroup>> _groups;
    Ref<Field> _field;
    Fn<void()> _typeFn;
    Action _nextFn;
    Ref<FrameListener> _frames; // moves the field's elements on in each frame

    Ref<Text> _name; // of the plan and the play
    Ref<Tabs> _offensive;
    Ref<Button> _nextButton;
};

}
