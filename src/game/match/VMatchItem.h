#pragma once

#include "game/match/VMatchScore.h"
#include "game/view/VItem.h"

namespace game {

class VTeamName;

// A match in a schedule, or the title of the days that follow.
class VMatchItem : public VItem {
public:
    using Item = Match;

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void update();

    // Null for an empty row.
    Ref<Match> match;
    bool isDateSeparator = false;

protected:
    void construct() override;

private:
    void showSeparator();
    void showMatch();

    Text* _title = nullptr;
    Text* _date = nullptr;
    Image* _typeBackground = nullptr;
    Image* _type = nullptr;
    VTeamName* _dom = nullptr;
    VTeamName* _ext = nullptr;
    VMatchScore* _score = nullptr;
    Handle _onMatch;
};

}
