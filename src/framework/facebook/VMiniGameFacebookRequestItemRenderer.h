#pragma once

#include "framework/facebook/VMiniGameFacebookPicture.h"
#include "framework/view/VMiniGameRow.h"
#include "services/facebook/FacebookRequest.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace framework {

// A row with a friend's request or gift, which can be selected.
class VMiniGameFacebookRequestItemRenderer : public RowOf<FacebookRequest, VMiniGameRow<InfiniteContainerItemButton>> {
public:
    explicit VMiniGameFacebookRequestItemRenderer(MiniGame& root)
        : game(root)
    {
    }

    MiniGame& game;
    Fn<std::string(const FacebookRequest& request)> messageFormatter; // returns the text of the row

    // The theme must add all four parts, the image last.
    void addCheck(Ref<Button> box);
    void addPicture(Ref<VMiniGameFacebookPicture> image) { _picture = put(std::move(image)); }
    void addUsername(Ref<Text> text) { _message = put(std::move(text)); } // shows the whole message
    // Adds the picture of what is requested. This texture shows until the row gets a request.
    void addImage(const Ref<Texture>& texture) { _image = add<Image>(texture); }

protected:
    void show(const Ref<FacebookRequest>& request) override;
    void layOut() override;

private:
    Ref<Button> _check;
    Ref<VMiniGameFacebookPicture> _picture;
    Ref<Text> _message;
    Ref<Image> _image;
};

}
