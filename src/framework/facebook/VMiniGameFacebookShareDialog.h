#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "ui/Action.h"
#include "ui/IfGiven.h"

namespace framework {

// Offers to share something in the social network or as a short message.
class VMiniGameFacebookShareDialog : public VMiniGameDialog {
public:
    // An absent action keeps the former one.
    struct Data {
        IfGiven<Action> shareFn {}; // the button is hidden when it has no action
        IfGiven<Action> tweetFn {}; // the button is always shown
    };

    VMiniGameFacebookShareDialog() { classNames.insert(classNames.end(), { "facebook", "facebook.share" }); }

    Ref<Button> share;
    Ref<Button> tweet;

    // The theme adds both buttons.
    void addShare(Ref<Button> button);
    void addTweet(Ref<Button> button);
    // Show a picture, as soon as it is loaded. Call one of them, once for each use of the dialog.
    void addImageLoader(const Promise<Ref<Texture>>& loading);
    void addImageTexture(const Ref<Texture>& texture);

    void setup(const Data& data);
    void cleanup() override; // also removes the picture; called before the next use, not on closing

protected:
    void layOut(Room inner) override;
};

}
