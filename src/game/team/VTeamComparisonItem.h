#pragma once

#include "game/view/VItem.h"

namespace game {

struct TeamFigure : Object {
    std::string name; // key of the text
    std::array<std::string, 2> values; // of the left and the right club; "NaN" shows as "?"
    std::string icon; // texture beside the values; empty for none
};

// One figure of two clubs, side by side.
class VTeamComparisonItem : public RowOf<TeamFigure, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<TeamFigure>& figure) override;

private:
    Text* _title = nullptr;
    std::array<IconLabel*, 2> _values {};
};

}
