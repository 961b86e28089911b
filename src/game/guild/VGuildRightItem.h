#pragma once

#include "core/Lang.h"
#include "game/G.h"
#include "game/view/VSelectItem.h"
#include "ui/SelectOf.h"

namespace game {

// Shows the title of a guild member, given by its number.
class VGuildRightItem : public ChoiceOf<int, VSelectItem> {
    void show(const int& title) override { label().setText(G::lang().t("guild.title." + std::to_string(title))); }
};

}
