/*
 * Shows one friend per tile: the picture at the left, the check box at the right and the name in
 * the width left between them.
 */
#include "framework/facebook/VMiniGameFacebookFriendItemRenderer.h"

namespace framework {

// The box itself takes no taps, as the whole tile does.
void VMiniGameFacebookFriendItemRenderer::addCheck(Ref<Button> box)
{
    box->setTouchable(false);
    _check = put(std::move(box));
}

void VMiniGameFacebookFriendItemRenderer::show(const Ref<FacebookFriend>& person)
{
    _picture->setFriend(person);
    _username->setText(person->name);
    _check->setSelected(list()->isSelected(person));
}

void VMiniGameFacebookFriendItemRenderer::layOut()
{
    // The box is added last, so once it exists the picture and the name do too.
    if (!_check)
        return;
    const double left = placePart(*_picture, innerL()), right = placePartRight(*_check, innerR());
    placePart(*_username, left + spacing.gapH, right - spacing.gapH);
}

}
