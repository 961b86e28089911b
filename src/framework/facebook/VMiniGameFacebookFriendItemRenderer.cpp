#include "framework/facebook/VMiniGameFacebookFriendItemRenderer.h"

namespace framework {

void VMiniGameFacebookFriendItemRenderer::addPicture(Ref<VMiniGameFacebookPicture> image)
{
    _picture = std::move(image);
    addChild(_picture);
}

void VMiniGameFacebookFriendItemRenderer::addUsername(Ref<Text> text)
{
    _username = std::move(text);
    addChild(_username);
}

// The whole tile takes the tap.
void VMiniGameFacebookFriendItemRenderer::addCheck(Ref<Button> box)
{
    _check = std::move(box);
    _check->setTouchable(false);
    addChild(_check);
}

void VMiniGameFacebookFriendItemRenderer::setData(Ref<Object> item)
{
    const auto person = Ref(dynamic_cast<FacebookFriend*>(item.get()));
    if (!person || !list())
        return;
    _picture->setFriend(person);
    _username->setText(person->name);
    _check->setSelected(list()->isSelected(item));
}

void VMiniGameFacebookFriendItemRenderer::setW(double w)
{
    InfiniteContainerItemButton::setW(w);
    layOut();
}

void VMiniGameFacebookFriendItemRenderer::setH(double h)
{
    InfiniteContainerItemButton::setH(h);
    layOut();
}

void VMiniGameFacebookFriendItemRenderer::layOut()
{
    if (!_picture || !_username || !_check)
        return;
    const auto center = [this](DisplayObject& part) { part.setY(half(h() - getHeight(part))); };
    _picture->setX(innerL());
    _check->setX(innerR() - _check->w());
    _username->setX(_picture->x() + _picture->width() + spacing.gapH);
    _username->setWidth(std::max(1.0, _check->x() - spacing.gapH - _username->x()));
    center(*_picture);
    center(*_username);
    center(*_check);
}

}
