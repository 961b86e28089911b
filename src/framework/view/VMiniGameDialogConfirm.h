#pragma once

#include "framework/view/VMiniGameDialogAlert.h"

namespace framework {

// A question, which may have a price. The manager's yes leaves it to whoever asked to take it off the screen; anything
// else closes it.
class VMiniGameDialogConfirm : public VMiniGameDialogAlert {
public:
    Ref<Button> reject;
    Ref<IconLabel> price;
    Fn<void(bool)> confirmFn;

    void addAccept(Ref<Button> button) override;
    void addReject(Ref<Button> button);
    // On the button that accepts.
    void addPrice(Ref<IconLabel> tag);

    double innerT() const override { return settings.paddingT; }

protected:
    virtual void onAccept();
};

}
