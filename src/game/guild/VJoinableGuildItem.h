#pragma once

#include "game/guild/VGuildItem.h"

namespace game {

// A row for a guild, with a button to join it if it has room. Works only within VGuilds.
class VJoinableGuildItem : public VGuildItem {
public:
    VJoinableGuildItem() { columnNumber = 3; }

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Guild>& guild) override;

private:
    Ref<Button> _join;
};

}
