#pragma once

#include "game/strategy/Strategy.h"
#include "ui/Container.h"

namespace game {

// Shows the drawing of a play, with buttons to edit, copy and delete the play. A tap on the drawing edits it,
// too.
class VStrategyDetails : public Container {
public:
    Fn<void(const Ref<Strategy>& strategy)> deleteFn, editFn, cloneFn;

    void show(Ref<Strategy> strategy, bool canDelete);
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    Ref<Strategy> _strategy;
    Text* _title = nullptr;
    Ref<Field> _field;
    VField* _vfield = nullptr;
    Ref<TouchListener> _touch;
    Text* _type = nullptr;
    Text* _side = nullptr;
    Ref<Button> _delete;
    Ref<Button> _edit;
    Ref<Button> _clone;
};

}
