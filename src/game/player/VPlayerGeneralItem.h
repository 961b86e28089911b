#pragma once

#include "game/player/VPlayerItem.h"

namespace game {

// With his age.
class VPlayerGeneralItem : public VPlayerItem {
public:
    VPlayerGeneralItem() { columnNumber = 1; }

    void setW(double w) override
    {
        VPlayerItem::setW(w);
        _age->setX(columnX(0));
    }

protected:
    void construct() override
    {
        VPlayerItem::construct();
        _age->setVisible(true);
    }
};

}
