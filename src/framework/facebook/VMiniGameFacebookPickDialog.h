#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "ui/InfiniteContainer.h"

namespace framework {

// A list to pick some or all of.
class VMiniGameFacebookPickDialog : public VMiniGameDialog {
public:
    void init() override;
    void addList(Ref<InfiniteContainer> rows);
    void addToggle(Ref<ButtonToggle> button);
    void addSubmit(Ref<Button> button);

    Ref<InfiniteContainer> list;
    Ref<ButtonToggle> toggle;
    Ref<Button> submit;

protected:
    void layOut(Room inner) override;
    // All that the list shows, or none of it.
    virtual void select(bool all);
    virtual void onSubmit() = 0;
};

}
