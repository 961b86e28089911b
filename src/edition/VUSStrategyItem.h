#pragma once

#include "edition/Forward.h"
#include "game/strategy/Strategy.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace edition {

// A tile that shows a play to choose.
class VUSStrategyItem : public RowOf<Strategy, InfiniteContainerItemButton> {
public:
    // `match` is the selector of a running match, in which drawings are turned to the direction of play.
    explicit VUSStrategyItem(const VUSStrategySelector* match = nullptr)
        : _match(match)
    {
    }

    void setW(double w) override;
    void setH(double h) override;
    void setSelected(bool selected) override;

protected:
    void construct() override;
    void show(const Ref<Strategy>& play) override;
    void onStateChanged() override;

private:
    void layOut();

    const VUSStrategySelector* const _match;
    Ref<VUSStrategyPreview> _preview;
    Ref<Text> _name;
    Ref<Image> _tick;
};

}
