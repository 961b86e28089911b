#pragma once

#include "framework/view/VMiniGameDialogAlert.h"

namespace framework {

// A question, which may have a price. Accepting calls confirmFn, which has to close the dialog; anything else closes
// the dialog.
class VMiniGameDialogConfirm : public VMiniGameDialogAlert {
public:
    Ref<Button> reject;
    Ref<IconLabel> price;
    Fn<void(bool)> confirmFn; // the argument is always true

    void addAccept(Ref<Button> button) override;
    void addReject(Ref<Button> button);
    // Shows a price on the button of addAccept(), which has to be there already.
    void addPrice(Ref<IconLabel> tag);

    double innerT() const override { return settings.paddingT; } // leaves no room for a title

protected:
    virtual void onAccept();
};

}
