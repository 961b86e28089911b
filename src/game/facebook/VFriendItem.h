#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// A friend and his club. The titles of the columns invite others.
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
