#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// A row with a friend and his club. The row with the column titles also has the text that invites friends; the list
// reacts to taps on it.
class VFriendItem : public RowOf<Team, VTeamItem> {
public:
    void setW(double w) override;
    void update() override { show(team); }

protected:
    void construct() override;
    void show(const Ref<Team>& shown) override;

private:
    Ref<VMiniGameFacebookPicture> _picture;
    Text* _facebookName = nullptr;
};

}
