#pragma once

#include "edition/Forward.h"
#include "ui/InfiniteContainerItemButton.h"

namespace edition {

// A game plan whose plays can be called.
class VUSStrategySelectorTab : public InfiniteContainerItemButton {
public:
    void setData(Ref<Object> item) override;

protected:
    void construct() override;
    void onStateChanged() override;
};

}
