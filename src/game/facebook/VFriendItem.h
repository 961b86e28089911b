#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// A friend and his club. The titles of the columns invite others.
class VFriendItem : public VTeamItem {
public:
    VFriendItem()
    {
        columnWidth = 120;
        columnNumber = 3;
    }

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    Ref<VMiniGameFacebookPicture> _picture;
    Text* _facebookName = nullptr;
};

}
