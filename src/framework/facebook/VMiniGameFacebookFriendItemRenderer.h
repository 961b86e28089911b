#pragma once

#include "framework/facebook/VMiniGameFacebookPicture.h"
#include "framework/view/VMiniGameRow.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace framework {

// A tile with a friend who can be selected.
class VMiniGameFacebookFriendItemRenderer : public RowOf<FacebookFriend, VMiniGameRow<InfiniteContainerItemButton>> {
public:
    // The theme adds all three parts, the box last.
    void addPicture(Ref<VMiniGameFacebookPicture> image) { _picture = put(std::move(image)); }
    void addUsername(Ref<Text> text) { _username = put(std::move(text)); }
    // Adds the box that shows whether the friend is selected. It takes no taps itself: the whole tile does.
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
