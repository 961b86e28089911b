#pragma once

#include "core/Lang.h"
#include "game/G.h"
#include "game/view/VSelectItem.h"

namespace game {

// A title of guild members, by its number.
class VGuildRightItem : public VSelectItem {
public:
    void setData(Ref<Object> item) override
    {
        label().setText(item ? G::lang().t("guild.title." + labelOf(item)) : "");
    }
};

}
