#pragma once

#include "game/Forward.h"
#include "ui/InfiniteContainerItemButton.h"

namespace game {

// A tab in a column of tabs. While selected, it has a tip that points at the content. Shows the item as a text, unless
// a subclass sets another.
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
