#pragma once

#include "framework/facebook/VMiniGameFacebookPicture.h"
#include "ui/InfiniteContainerItemButton.h"

namespace framework {

// A place in a ranking of friends. An empty one invites others to take it.
class VMiniGameFacebookRankingItemRenderer : public InfiniteContainerItemButton {
public:
    std::string inviteText = "!Invite Friends";

    void addUsername(Ref<Text> text);
    void addPicture(Ref<VMiniGameFacebookPicture> image);
    void addScore(Ref<IconLabel> label);

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

private:
    void layOut();

    Ref<Text> _username;
    Ref<VMiniGameFacebookPicture> _picture;
    Ref<IconLabel> _score;
};

}
