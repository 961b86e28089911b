#pragma once

#include "game/view/VItem.h"

namespace game {

class VTeamName;

struct TeamFigure : Object {
    std::string name; // of the text
    // The clubs themselves, or what both have.
    std::array<Ref<Team>, 2> teams;
    std::array<std::string, 2> values;
    std::string icon;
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
    std::array<VTeamName*, 2> _names {};
};

}
