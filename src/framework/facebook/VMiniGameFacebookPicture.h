#pragma once

#include "framework/Forward.h"
#include "services/facebook/FacebookFriend.h"
#include "ui/Image.h"

namespace framework {

// A friend's picture from the social network, or the default picture.
class VMiniGameFacebookPicture : public Image {
public:
    // `size` doesn't scale the picture; see MiniGameAssets::loadFacebookPicture().
    VMiniGameFacebookPicture(MiniGame& game, unsigned size, Ref<Texture> defaultTexture, bool trilinear = false);

    const Ref<FacebookFriend>& friend_() const { return _friend; }
    void setFriend(Ref<FacebookFriend> person);

protected:
    void onDispose() override;

private:
    void release();

    MiniGame& _game;
    unsigned _size;
    Ref<Texture> _default;
    Ref<FacebookFriend> _friend;
    Scope _loading;
    Ref<Texture> _claimed;
};

}
