/*
 * Offers a share button and a tweet button, whose clicks run the actions that setup() receives.
 * Without an action the share button is hidden, and the other one takes the whole row. A picture
 * can be added for each use, and cleanup() removes it before the next.
 */
#include "framework/facebook/VMiniGameFacebookShareDialog.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"
#include "ui/Button.h"
#include "ui/Image.h"

namespace framework {

constexpr double RAISED = 40;
constexpr double SHARE_WIDTH = 0.7; // width as a part of the row

void VMiniGameFacebookShareDialog::addShare(Ref<Button> button)
{
    share = std::move(button);
    share->enableSecureClick();
    addButton(share);
}

void VMiniGameFacebookShareDialog::addTweet(Ref<Button> button)
{
    tweet = std::move(button);
    tweet->enableSecureClick();
    addButton(tweet);
}

void VMiniGameFacebookShareDialog::addImageLoader(const Promise<Ref<Texture>>& loading)
{
    // A failed load is passed over in silence, and the dialog then simply has no picture.
    loading.then(shown(), [this](const Ref<Texture>& texture) { addImageTexture(texture); }).silent();
}

void VMiniGameFacebookShareDialog::addImageTexture(const Ref<Texture>& texture) { addIcon(make<Image>(texture)); }

void VMiniGameFacebookShareDialog::setup(const Data& data)
{
    data.shareFn.applyTo(share->click);
    data.tweetFn.applyTo(tweet->click);
    share->setVisible(bool(share->click));
}

void VMiniGameFacebookShareDialog::cleanup()
{
    VMiniGameDialog::cleanup();
    // Emptying `icon` keeps layOut() from moving a picture that is gone.
    if (const auto former = std::exchange(icon, nullptr))
        former->removeFromParent(true);
}

void VMiniGameFacebookShareDialog::layOut(Room inner)
{
    Room row { { 0, 0, inner.width, buttons->h() } };
    // Of an inner width of 505, share gets floor(353.5) = 353, and tweet what remains after the
    // gap.
    if (share->visible())
        spread(*share, row.takeLeft(std::floor(SHARE_WIDTH * inner.width), game->theme().gap));
    spread(*tweet, row);
    for (auto* part : each(icon, message))
        if (part)
            part->setY(part->y() - RAISED);
}

}
