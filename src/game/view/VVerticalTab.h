#pragma once

#include "game/Forward.h"
#include "ui/InfiniteContainerItemButton.h"

namespace game {

// A tab in a column of them, with a tip that points at what it shows: a text in a box, unless it is of another kind.
class VVerticalTab : public InfiniteContainerItemButton {
public:
    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;
    void onStateChanged() override;

private:
    Image* _tip = nullptr;
};

}
