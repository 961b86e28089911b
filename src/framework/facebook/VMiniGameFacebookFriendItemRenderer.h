#pragma once

#include "framework/facebook/VMiniGameFacebookPicture.h"
#include "framework/view/VMiniGameRow.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace framework {

// A friend to pick.
class VMiniGameFacebookFriendItemRenderer : public RowOf<FacebookFriend, VMiniGameRow<InfiniteContainerItemButton>> {
public:
    void addPicture(Ref<VMiniGameFacebookPicture> image) { addPart(_picture, std::move(image)); }
    void addUsername(Ref<Text> text) { addPart(_username, std::move(text)); }
    void addCheck(Ref<Button> box);

protected:
    void show(const Ref<FacebookFriend>& person) override;
    void layOut() override;

private:
    Ref<VMiniGameFacebookPicture> _picture;
    Ref<Text> _username;
    Ref<Button> _check;
};

}
