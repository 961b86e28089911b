#pragma once

#include "ui/InfiniteContainer.h"
#include "ui/Text.h"

namespace ui {

// A row of text, which may look different while it is selected.
class InfiniteContainerItemText : public InfiniteContainerItem {
public:
    using SelectedFormatter = Fn<void(Text& label, bool selected)>;

    explicit InfiniteContainerItemText(
        Ref<Text> label, LabelProvider labelProvider = {}, SelectedFormatter labelSelectedFormatter = {});

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

private:
    Ref<Text> _label;
    LabelProvider _labelProvider;
    SelectedFormatter _labelSelectedFormatter;
};

}
