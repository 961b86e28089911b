#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "ui/ButtonToggle.h"
#include "ui/InfiniteContainer.h"

namespace framework {

// A list to pick some or all of.
class VMiniGameFacebookPickDialog : public VMiniGameDialog {
public:
    void init() override;
    void addList(Ref<InfiniteContainer> rows);
    void addToggle(Ref<ButtonToggle> button);
    void addSubmit(Ref<Button> button);
    void resize(double width, double height) override;

    Ref<InfiniteContainer> list;
    Ref<ButtonToggle> toggle;
    Ref<Button> submit;

protected:
    // All that the list shows, or none of it.
    virtual void select(bool all);
    virtual void onSubmit() = 0;
    // Where the list begins.
    virtual double listTop() const { return innerT(); }
};

}
