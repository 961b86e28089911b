/*
 * Shows a request as a row: check box, sender's picture, message and, at the right, an image
 * chosen by the theme. A disabled request also disables the row and the box.
 */
#include "framework/facebook/VMiniGameFacebookRequestItemRenderer.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"

namespace framework {

// The box itself takes no taps, as the whole row does.
void VMiniGameFacebookRequestItemRenderer::addCheck(Ref<Button> box)
{
    box->setTouchable(false);
    _check = put(std::move(box));
}

void VMiniGameFacebookRequestItemRenderer::show(const Ref<FacebookRequest>& request)
{
    Ref<FacebookFriend> sender;
    // The id is all that the request tells of the sender here. Without one `sender` stays null,
    // which brings up the default picture.
    if (!request->fromId.empty())
        sender = make<FacebookFriend>(Value { { "uid", request->fromId } });
    _picture->setFriend(sender);
    _message->setText(messageFormatter(*request));
    _image->setTexture(game.theme().getFacebookRequestTexture(request->data));
    // Textures can differ in size, so the image adopts the new size before layOut() fits the
    // message beside it.
    _image->readjustSize();
    setEnabled(request->enabled);
    _check->setEnabled(request->enabled);
    _check->setSelected(request->enabled && list()->isSelected(request));
    layOut();
}

void VMiniGameFacebookRequestItemRenderer::layOut()
{
    if (!_image)
        return;
    const double check = placePart(*_check, innerL()), left = placePart(*_picture, check + spacing.gapH);
    const double right = placePartRight(*_image, innerR());
    placePart(*_message, left + spacing.gapH, right - spacing.gapH);
}

}
