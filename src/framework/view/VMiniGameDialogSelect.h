#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "ui/InfiniteContainer.h"

namespace framework {

// Lets the manager choose one of a select's values.
class VMiniGameDialogSelect : public VMiniGameDialog {
public:
    VMiniGameDialogSelect()
    {
        classNames.push_back("select");
        isModal = true;
    }

    Ref<InfiniteList> list;

    void addList(Ref<InfiniteList> values) { list = put(std::move(values)); }
    // Returns the first value that is tapped; rejects with "cancelled" when the dialog is closed without one. The
    // caller closes the dialog after a tap, and sets the select's value.
    Promise<Value> listen(Ref<Select> select);

protected:
    void layOut(Room inner) override { fill(*list, inner); }
};

}
