#pragma once

#include "core/Lang.h"
#include "edition/Forward.h"
#include "game/G.h"
#include "game/strategy/Strategy.h"
#include "game/view/VVerticalTab.h"

namespace edition {

// The tab of a formation.
class VUSStrategyPositionItem : public VVerticalTab {
public:
    void setData(Ref<Object> item) override
    {
        VVerticalTab::setData(item);
        const auto& type = static_cast<const Strategy&>(*item).type;
        setTextLabel(type == "D1" ? "Defense" : G::lang().t("strategy.type." + type));
    }
};

}
