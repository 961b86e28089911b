#pragma once

#include "edition/Forward.h"
#include "ui/InfiniteContainerItemButton.h"

namespace edition {

// A tile with a play to choose.
class VUSStrategyItem : public InfiniteContainerItemButton {
public:
    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;
    void setSelected(bool selected) override;

protected:
    void construct() override;
    void onStateChanged() override;

private:
    void layOut();

    Ref<VUSStrategyPreview> _preview;
    Ref<Text> _name;
    Ref<Image> _tick;
};

}
