#pragma once

#include "game/guild/VGuildTeamItem.h"

namespace game {

// A member beside the form of his guild, where there is less room.
class VGuildTeamRightItem : public VGuildTeamItem {
public:
    VGuildTeamRightItem() { columnNumber = 2; }

protected:
    void construct() override
    {
        VGuildTeamItem::construct();
        _value->setVisible(false);
    }
};

}
