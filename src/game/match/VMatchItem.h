#pragma once

#include "game/match/VMatchScore.h"
#include "game/view/VItem.h"

namespace game {

class VTeamName;

// A row with a match in a schedule, or with the title of the days below it.
class VMatchItem : public RowOf<Match, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    // Null shows an empty row. A match with the id 0 is a title.
    void show(const Ref<Match>& match) override;
    bool isSame(const Object* former, const Object* item) const override;

private:
    void showSeparator(const Match& day);
    void showMatch(const Ref<Match>& match);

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
