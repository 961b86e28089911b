#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "ui/InfiniteContainer.h"

namespace framework {

// The values of a select to choose from.
class VMiniGameDialogSelect : public VMiniGameDialog {
public:
    VMiniGameDialogSelect()
    {
        classNames.push_back("select");
        isModal = true;
    }

    Ref<InfiniteList> list;

    void addList(Ref<InfiniteList> values) { list = put(std::move(values)); }
    // Gives the value of the select that is tapped first; "cancelled" when the dialog goes without one.
    Promise<Value> listen(Ref<Select> select);

protected:
    void layOut(Room inner) override { fill(*list, inner); }
};

}
