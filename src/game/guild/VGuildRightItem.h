#pragma once

#include "core/Lang.h"
#include "game/G.h"
#include "game/view/VSelectItem.h"
#include "ui/SelectOf.h"

namespace game {

// A title of guild members, by its number.
class VGuildRightItem : public ChoiceOf<int, VSelectItem> {
    void show(const int& title) override { label().setText(G::lang().t("guild.title." + std::to_string(title))); }
};

}
