#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "ui/InfiniteContainer.h"

namespace framework {

// A dialog with a list in which some or all items can be selected.
class VMiniGameFacebookPickDialog : public VMiniGameDialog {
public:
    void init() override;
    // The theme must call these three once each, after init() and before the dialog gets its size.
    void addList(Ref<InfiniteContainer> rows);
    void addToggle(Ref<ButtonToggle> button);
    void addSubmit(Ref<Button> button);

    Ref<InfiniteContainer> list;
    Ref<ButtonToggle> toggle;
    Ref<Button> submit;

protected:
    void layOut(Room inner) override;
    // Selects all items in the list, or none.
    virtual void select(bool all);
    virtual void onSubmit() = 0;
};

}
