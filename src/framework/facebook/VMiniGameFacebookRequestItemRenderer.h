#pragma once

#include "framework/facebook/VMiniGameFacebookPicture.h"
#include "services/facebook/FacebookRequest.h"
#include "ui/InfiniteContainerItemButton.h"

namespace framework {

// What a friend asks for or sends, to be accepted or not.
class VMiniGameFacebookRequestItemRenderer : public InfiniteContainerItemButton {
public:
    explicit VMiniGameFacebookRequestItemRenderer(MiniGame& root)
        : game(root)
    {
    }

    MiniGame& game;
    Fn<std::string(const FacebookRequest& request)> messageFormatter;

    void addPicture(Ref<VMiniGameFacebookPicture> image);
    void addUsername(Ref<Text> text);
    void addCheck(Ref<Button> box);
    // Of what it is about.
    void addImage(const Ref<Texture>& texture);

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

private:
    void layOut();

    Ref<VMiniGameFacebookPicture> _picture;
    Ref<Text> _message;
    Ref<Button> _check;
    Ref<Image> _image;
};

}
