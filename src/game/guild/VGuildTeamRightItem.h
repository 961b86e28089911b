#pragma once

#include "game/guild/VGuildTeamItem.h"

namespace game {

// A row for a member in the guild editor, where there is room for two columns only.
class VGuildTeamRightItem : public VGuildTeamItem {
public:
    VGuildTeamRightItem() { columnNumber = 2; }

protected:
    void construct() override
    {
        VGuildTeamItem::construct();
        _figure->setVisible(false);
    }
};

}
