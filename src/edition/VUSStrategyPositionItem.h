/*
 * Labels the tab of a formation with the translation of its type. "D1" uses the key
 * "strategy.type.defensive", while "A1" uses "strategy.type.A1".
 */
#pragma once

#include "core/Lang.h"
#include "edition/Forward.h"
#include "game/G.h"
#include "game/strategy/Strategy.h"
#include "game/view/VVerticalTab.h"
#include "ui/ListOf.h"

namespace edition {

// The tab of a formation.
class VUSStrategyPositionItem : public RowOf<Strategy, VVerticalTab> {
protected:
    void show(const Ref<Strategy>& formation) override
    {
        VVerticalTab::setData(formation);
        const auto& type = formation->type;
        setTextLabel(G::lang().t("strategy.type." + (type == "D1" ? "defensive" : type)));
    }
};

}
