#pragma once

#include "framework/facebook/VMiniGameFacebookPicture.h"
#include "ui/InfiniteContainerItemButton.h"

namespace framework {

// A friend to pick.
class VMiniGameFacebookFriendItemRenderer : public InfiniteContainerItemButton {
public:
    void addPicture(Ref<VMiniGameFacebookPicture> image);
    void addUsername(Ref<Text> text);
    void addCheck(Ref<Button> box);

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

private:
    void layOut();

    Ref<VMiniGameFacebookPicture> _picture;
    Ref<Text> _username;
    Ref<Button> _check;
};

}
